/*
 * Tests that a player gets from the start of the game into a working lobby although the server
 * dies or the connection breaks on the way. The first two tests cause one trouble per turn, let a
 * new gamer start into it, and end in Use, which waits for one good answer from the lobby. The
 * third checks that a server killed while young still completes its list of best battles after a
 * restart.
 */
using System.Collections;

namespace Server.Tests;

/// <summary>Between the splash and the town the server dies and comes back, or an answer gets lost. DEATHS says how often, SEED when.</summary>
public sealed class DeathTests(RunningServer server)
{
    [Fact]
    public void Whenever_the_server_dies_the_game_starts()
    {
        var dice = new Random(Setting.Of("SEED", 1));
        for (var left = Setting.Of("DEATHS", 2); left > 0; left--)
        {
            using var death = server.KillAfter(dice.Next(1000));
            using var gamer = new Gamer(server);
            gamer.Client.Hurry(() =>
            {
                // The gamer must agree in every turn, and only the end of the death stops the
                // loop, so Use meets the restarted server.
                gamer.Agree();
                return death.IsOver;
            });
            Use(gamer);
        }
    }

    [Fact]
    public void Whichever_answer_gets_lost_the_game_starts()
    {
        const int Answers = 20;
        using var wire = new Wire(server.LobbyPort);
        var first = Setting.Of("SEED", 1);
        for (var number = first; number < first + Setting.Of("DEATHS", 2); number++)
        {
            // The kind changes with each number, the count of answers let through with every
            // third: 1 gives kind 1 after 0, 2 gives kind 2 after 0, 3 gives kind 0 after 1. Sixty
            // numbers in a row meet all pairs.
            wire.Break((Wire.Kind)(number % 3), Wire.Way.ToClient, after: number / 3 % Answers);
            using var gamer = new Gamer(server, wire.Port);
            Use(gamer);
        }
    }

    [Fact]
    public void A_server_killed_in_its_first_seconds_has_its_best_battles_later()
    {
        using var young = new RunningServer();
        using (var client = Client.InLobby(young))
            client.Until(() => Best(client) > 0);
        young.Kill();
        using var again = Client.InLobby(young);
        again.Until(() => Best(again) == 30);

        // Adds up the lists of all arenas; entries that are equal count once.
        static int Best(Client client) => KSArenaConfigDataCenter.Arenas.SelectMany(arena =>
        {
            var list = QXClient.GetGameRecordList(GameRecordListType.Brilliant, arena.Arena);
            client.Succeed(list);
            return list.data ?? [];
        }).Distinct().Count();
    }

    /// <summary>The lobby answers, whatever still happens to its connection.</summary>
    private static void Use(Gamer gamer)
    {
        var isAnswered = false;
        UILobby.Instance!.PostWork(Ask());
        gamer.Client.Hurry(() =>
        {
            gamer.Agree();
            return isAnswered;
        });

        IEnumerator Ask()
        {
            var ask = UILobby.Ask(QXClient.GetPlayerUpdateInfo);
            yield return ask;
            // An answer with an error leaves this false, and the waiting goes on.
            isAnswered = !ask.isError;
        }
    }
}
