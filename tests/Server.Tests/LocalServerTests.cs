using System.Net.Sockets;
using Quorvex.Server;

namespace Server.Tests;

public sealed class LocalServerTests(RunningServer server)
{
    [Fact]
    public void What_the_server_writes_beside_the_game_leads_to_log_in_and_content()
    {
        using var client = new Client(server);
        var settings = new QXSettings();
        var search = LocalServer.Find(Path.Combine(server.Folder, "server", "ports.json"), settings);
        while (search.MoveNext()) { }
        client.Succeed(QXClient.Reconnect(settings.LoginAddress));
        Assert.Equal(ConnectionStatus.LOGIN, QXClient.CurrentServer);
        Assert.Equal(server.LobbyPort, settings.LobbyAddress.Port);

        var content = KSAssetBundleSettings.SourceURL;
        KSAssetBundleSettings.LocalURL = "";
        Assert.Contains("\"ip\":\"127.0.0.1\"", Get("GET", settings.IPList[0]).Text);
        Assert.Equal(200, Get("HEAD", settings.BlockIPList[0]).Status);
        Assert.Equal("{}", Get("GET", content + "server_america.json").Text);
        Assert.Equal(File.ReadAllBytes(ContentFolder.PathOf(ContentFolder.Manifest)), Get("GET", content + "Linux/Linux").Bytes);
        var bundle = Get("GET", content + "Linux/battle/ai").Bytes;
        Assert.Equal((206, $"{bundle.Length - 100}"), Get("HEAD", content + "Linux/battle/ai", "bytes=100-") is var rest ? (rest.Status, rest.Header("Content-Length")) : default);
        Assert.Equal(bundle[100..], Get("GET", content + "Linux/battle/ai", "bytes=100-").Bytes);
        Assert.Equal(404, Get("GET", content + "Linux/%2e%2e/package.ab").Status);
        Assert.Equal(File.ReadAllText(ContentFolder.PathOf("pages/season.en_us.html")), Get("GET", content + "pages/season.fr_fr.html").Text);
        Assert.Equal(404, Get("GET", content + "pages/..%2fdatasheet.bin").Status);

        HttpRequest Get(string method, string address, string? range = null)
        {
            var request = new HttpRequest(method, address);
            if (range is not null) request.Headers["Range"] = range;
            request.Send();
            client.Until(() => request.IsDone);
            Assert.Null(request.Error);
            return request;
        }
    }

    [Fact]
    public void Two_servers_never_share_a_port()
    {
        using var first = new Listener(new(), static _ => { });
        Assert.Throws<ServerException>(() => new Listener(first.Ports, static _ => { }));
    }

    [Fact]
    public async Task A_port_outlives_a_connection_that_fails()
    {
        var (tries, isThere) = (0, new TaskCompletionSource());
        using var listener = new Listener(new(), _ =>
        {
            if (++tries == 1) throw new InvalidOperationException("this one has no luck");
            isThere.SetResult();
        });
        using TcpClient first = new("127.0.0.1", listener.Ports.Lobby), second = new("127.0.0.1", listener.Ports.Lobby);
        await isThere.Task.WaitAsync(Client.Patience, TestContext.Current.CancellationToken);
    }

    [Fact]
    public async Task A_second_server_stands_by_and_takes_over_the_ports()
    {
        var path = Path.Combine(server.Folder, "shared");
        using var end = new CancellationTokenSource();
        var first = DataFolder.Open(path, end.Token)!;
        first.Tell("""{"Login":1,"Lobby":2,"Battle":3,"Http":4}""");
        var waiting = Task.Run(() => DataFolder.Open(path, end.Token), TestContext.Current.CancellationToken);
        first.Dispose();
        using var second = await waiting;
        Assert.Equal(new Ports(1, 2, 3, 4), second!.LastPorts);
        Assert.False(File.Exists(Path.Combine(path, "ports.json")));

        var third = Task.Run(() => DataFolder.Open(path, end.Token), TestContext.Current.CancellationToken);
        end.Cancel();
        Assert.Null(await third);
    }
}
