using System.Text.RegularExpressions;
using Quorvex.Server;
using static Server.Tests.Wire;

namespace Server.Tests;

/// <summary>Whatever breaks, and when: the account ends as if nothing had, and the client knows it.</summary>
public sealed partial class CutTests(RunningServer server)
{
    /// <summary>Makes trouble around a request, and gives what the client then waits for.</summary>
    private delegate NetAsyncOperation Trouble(Client client, Wire wire, Func<NetAsyncOperation> ask);

    private static readonly DateTimeOffset Noon = new(DateTime.UtcNow.Date.AddDays(1.5), TimeSpan.Zero);

    [Fact]
    public void Every_errand_takes_effect_once()
    {
        var random = new Random(3);
        (string Name, Trouble Make)[] troubles =
        [
            ("the request gets lost", Cut(Kind.Before, Way.ToServer)),
            ("the answer gets lost", Cut(Kind.Before, Way.ToClient)),
            ("the connection breaks within the answer", Cut(Kind.Inside, Way.ToClient)),
            ("it breaks behind the answer", (client, wire, ask) =>
            {
                wire.Break(Kind.After, Way.ToClient);
                var request = ask();
                client.Wait(request);
                client.Until(() => !CNetworkManager.isConnected);
                return request;
            }),
            ("the answer comes too late", Delay),
            ("the server dies now and then", (client, _, ask) =>
            {
                var request = ask();
                if (random.Next(6) > 0) return request;
                var frames = random.Next(20);
                client.Until(() => --frames < 0);
                server.Kill();
                return request;
            }),
        ];
        server.Time.Offset = TimeSpan.Zero;
        var outfits = troubles.Select(_ => Equip()).ToList();
        server.Kill(file =>
        {
            using (var storage = new Storage(file))
                foreach (var record in outfits.SelectMany(outfit => outfit.Records))
                    storage.Put(outfits.Find(outfit => outfit.Records.Contains(record)).Player, record.ID, storage.Pack(record));
            File.Copy(file, file + ".before", overwrite: true);
        });
        server.Time.Offset = Noon - DateTimeOffset.UtcNow;
        var undisturbed = outfits.ConvertAll(outfit => Play(outfit.Device, static (_, _, ask) => ask()));
        Assert.All(undisturbed[0], step => Assert.EndsWith("SUCCEED", step.Split('\n')[0], StringComparison.Ordinal));

        server.Kill(static file =>
        {
            File.Delete(file + "-wal");
            File.Move(file + ".before", file, overwrite: true);
        });
        server.Time.Offset = Noon - DateTimeOffset.UtcNow;
        foreach (var ((name, trouble), (outfit, expected)) in troubles.Zip(outfits.Zip(undisturbed)))
            foreach (var (step, other) in expected.Zip(Play(outfit.Device, trouble)))
                Assert.True(step == other, $"{name}: {Difference(step, other)}");
    }

    private static Trouble Cut(Kind kind, Way way) => (_, wire, ask) =>
    {
        wire.Break(kind, way);
        return ask();
    };

    private static NetAsyncOperation Delay(Client client, Wire wire, Func<NetAsyncOperation> ask)
    {
        wire.Break(Kind.Late, Way.ToClient);
        var request = ask();
        client.Until(() => wire.IsHolding);
        client.Skip(QXClient.CONNECTION_TIMEOUT + 1);
        client.Wait(request);
        wire.Release();
        return request;
    }

    private (string Device, int Player, List<CoreObjectProxy> Records) Equip()
    {
        using var client = Client.InLobby(server);
        return (client.Device, client.Account.ID.ID, Errand.Outfit());
    }

    /// <summary>All errands, each with its outcome and what the client has afterwards.</summary>
    private List<string> Play(string device, Trouble trouble)
    {
        using var wire = new Wire(server.LobbyPort);
        using var client = new Client(server, device) { LobbyPort = wire.Port };
        client.LogIn();
        var steps = new List<string>();
        foreach (var errand in Errand.All)
        {
            steps.Add($"{errand.Name}: {Run(errand)}\n{State()}");
            if (!CNetworkManager.isConnected) client.LogInAgain();
        }
        return steps;

        ErrorCode Run(Errand errand)
        {
            var (chest, lost) = (client.Account.ChestList![0].ID, 0);
            var request = trouble(client, wire, () =>
            {
                var answer = errand.Ask(chest);
                lost = CNetworkManager.Sent;
                return answer;
            });
            if (client.Wait(request) is var code && !request.isLostConnection) return code;
            client.LogInAgain(lost);
            Assert.Equal(ErrorCode.ERROR_DATA_NOT_FOUND, client.Wait(QXClient.MatchResume(0, default)));
            client.Succeed(QXClient.GetPlayerUpdateInfo());
            return client.Wait(errand.Ask(chest));
        }

        string State() => Describe(client);
    }

    /// <summary>What the client knows of its player, without what is another in each run.</summary>
    internal static string Describe(Client client)
    {
        var given = new List<string>();
        return NewRecord.Replace(Date.Replace(client.Dump(), "date"), match =>
        {
            if (!given.Contains(match.Value)) given.Add(match.Value);
            return $"new {given.IndexOf(match.Value)}";
        });
    }

    internal static string Difference(string expected, string other)
    {
        string[] fields = expected.Split(", "), others = other.Split(", ");
        return $"{other.Split('\n')[0]}\nnot {string.Join(", ", fields.Except(others))}\nbut {string.Join(", ", others.Except(fields))}";
    }

    /// <summary>Seconds pass differently in every run.</summary>
    [GeneratedRegex(@"\b1[789]\d{8}\b")]
    private static partial Regex Date { get; }

    /// <summary>Numbers of new records also go to what simulated players do meanwhile.</summary>
    [GeneratedRegex(@"-1\d{6}\b")]
    private static partial Regex NewRecord { get; }
}
