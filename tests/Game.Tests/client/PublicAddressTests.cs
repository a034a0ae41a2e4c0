/*
 * Asks for the device's country and address through a message handler that replaces the network,
 * and checks the error code and the stored preferences. Each call of Wait queues one answer,
 * starts a request and steps the engine until it is done; Service takes the answers out in the
 * same order. The handler is shared by the process, so Dispose puts a real one back.
 */
using System.Net;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>Services name the country differently. Each is asked once in a process, so one test asks them all.</summary>
public sealed class PublicAddressTests : IDisposable
{
    /// <summary>
    /// The second to fourth answers show which field wins: country before country_code, and that
    /// before country_code2. An empty object still counts as success and leaves both values empty.
    /// </summary>
    private static readonly (string Answer, string Country, string Address)[] Services =
    [
        ("""{"country":{"code":"NO","name":"Norway"},"ip":"1.2.3.4"}""", "NO", "1.2.3.4"),
        ("""{"country":"SE","country_code":"XX"}""", "SE", ""),
        ("""{"country_code":"DK","country_code2":"XX","ip":"::1"}""", "DK", "::1"),
        ("""{"country_code2":"FI"}""", "FI", ""),
        ("{}", "", ""),
    ];

    /// <summary>
    /// The first is valid JSON but no object, and is kept for the last service; "500" is turned
    /// into a status code by Service.
    /// </summary>
    private static readonly string[] Useless = ["[1]", "no JSON", "", "500"];

    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Engine engine;
    private readonly QXInitial initial;
    private readonly Queue<string> answers = [];

    public PublicAddressTests()
    {
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(ContentFolder.PathOf(ContentFolder.DataSheet)));
        var node = new Node("initial");
        node.SetParent(null);
        initial = node.Add<QXInitial>();
        HttpRequest.Use(new Service(answers));
    }

    public void Dispose()
    {
        HttpRequest.Use(new SocketsHttpHandler());
        CoreObjectProxyManager.Instance.unload();
        engine.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Whatever_the_services_say_the_device_gets_a_place()
    {
        QXModuleManager.Settings.IPList = [.. Enumerable.Range(0, Services.Length + Useless.Length).Select(number => $"http://service{number}/?key=secret")];
        QXModuleManager.Settings.BlockIPList = ["http://site0/", "http://site1/", "http://site2/"];
        foreach (var (answer, country, address) in Services)
            Assert.Equal((ErrorCode.SUCCEED, country, address), Ask(answer));
        foreach (var answer in Useless[1..])
            Assert.Equal((ErrorCode.FAILED, "", ""), Ask(answer));
        // Five good answers and three useless ones have used up eight of the nine services. The
        // last one succeeds even with a useless answer, and the device gets ZZ and 0.0.0.0.
        Assert.Equal((ErrorCode.SUCCEED, "ZZ", "0.0.0.0"), Ask(Useless[0]));

        // Three sites meet four requests: a 500 from the second is FAILED, but from the third, the
        // last, it is a network error, as is the request after it.
        Assert.Equal([ErrorCode.SUCCEED, ErrorCode.FAILED, ErrorCode.ERROR_NETWORK_ERROR, ErrorCode.ERROR_NETWORK_ERROR],
            ((string[])["", "500", "500", ""]).Select(answer => Wait(answer, QXClient.BlockLookupIP)));
    }

    private (ErrorCode, string, string) Ask(string answer)
    {
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_COUNTRY_CODE);
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_PUBLIC_IP);
        // The parts of the tuple are evaluated from left to right, so the request is over before
        // the preferences are read.
        return (Wait(answer, QXClient.LookupIP), Prefs.Get(KSGlobalDefine.PLAYERPREFS_COUNTRY_CODE), Prefs.Get(KSGlobalDefine.PLAYERPREFS_PUBLIC_IP));
    }

    private ErrorCode Wait(string answer, Func<QXInitial, NetAsyncOperation> ask)
    {
        answers.Enqueue(answer);
        var request = ask(initial);
        // The limit is ten seconds of real time, since engine steps alone do not measure how long
        // a reply takes.
        for (var since = Environment.TickCount64; request.keepWaiting; Thread.Yield())
        {
            Assert.True(Environment.TickCount64 - since < 10_000);
            engine.Step();
        }
        return request.error;
    }

    private sealed class Service(Queue<string> answers) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            var answer = answers.Dequeue();
            return Task.FromResult(new HttpResponseMessage(answer == "500" ? HttpStatusCode.InternalServerError : HttpStatusCode.OK) { Content = new StringContent(answer) });
        }
    }
}
