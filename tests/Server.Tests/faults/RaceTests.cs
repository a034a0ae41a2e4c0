/*
 * Lets a client talk to a Peer that plays the lobby, so that requests, answers, pushes and cuts
 * can be put in any chosen order. The test object registers itself as a view, where Load counts
 * the entries into a match, and in half of the runs also as the match handler, which holds an
 * entry up until ChangeModule. HearAll follows nearly every event, so one is dealt with before the
 * next begins. QXClient is static, so what is registered there has to be taken back.
 */
using System.Collections;
using System.Net;
using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>What can cross on the way into a match, in every order.</summary>
public sealed class RaceTests : IDisposable, IClientView, IMatchHandler
{
    /// <summary>
    /// Load notes this port and opens no connection, so the number serves for comparison alone.
    /// </summary>
    private const int BattlePort = 7;

    private readonly Client client;
    private readonly Peer lobby = new(), other = new();
    private int entries, port;
    /// <summary>
    /// Ends the wait in OnAssignMatch.
    /// </summary>
    private bool isOver;

    public RaceTests(RunningServer server)
    {
        client = new(server);
        QXClient.Views.Add(this);
        client.Succeed(QXClient.Reconnect("127.0.0.1", lobby.Port, ConnectionStatus.LOBBY));
    }

    public void Dispose()
    {
        // The list is static; a view left in it would still be called in later tests.
        QXClient.Views.Remove(this);
        client.Dispose();
        lobby.Dispose();
        other.Dispose();
    }

    // "poll" and "cancel" ask whether there is a match, "yes" and "no" answer that, "push" tells of one unasked.
    [Theory]
    [InlineData("wish push", 1)]
    [InlineData("wish poll yes", 1)]
    [InlineData("wish poll push yes", 1)]
    [InlineData("wish poll yes push", 1)]
    [InlineData("wish poll no push", 1)]
    [InlineData("wish poll push no", 1)]
    [InlineData("wish poll no poll push yes", 1)]
    [InlineData("wish cancel no", 0, ErrorCode.SUCCEED)]
    [InlineData("wish cancel yes", 1, ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)]
    [InlineData("wish cancel push yes", 1, ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)]
    [InlineData("wish cancel yes push", 1, ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)]
    [InlineData("wish poll cancel no yes", 1, ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)]
    [InlineData("wish poll cancel push yes yes", 1, ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)]
    [InlineData("wish push cancel yes", 1, ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)]
    [InlineData("wish cancel no wish push", 1, ErrorCode.SUCCEED)]
    [InlineData("wish refusal", 0)]
    [InlineData("wish push cut", 1)]
    [InlineData("wish cut back yes", 1)]
    [InlineData("wish poll cut back yes", 1)]
    [InlineData("wish poll cut back no", 0)]
    [InlineData("wish poll push switch yes", 1)]
    [InlineData("wish push switch wish push", 2)]
    public void A_match_is_entered_once(string events, int expected, ErrorCode? cancelled = null)
    {
        // Each order is played without a handler and with one that delays the entry. Both runs use
        // the same client, so the first has to leave it connected.
        foreach (var handler in new[] { null, this })
        {
            (entries, isOver, QXClient.MatchHandler) = (0, false, handler);
            NetAsyncOperation? wish = null, cancel = null;
            foreach (var what in events.Split(' '))
            {
                switch (what)
                {
                    case "wish":
                        wish = QXClient.MatchRequest(MatchType.NormalGame);
                        client.Until(() => lobby.Hears(Up.NetMatchRequest));
                        // Confirms that the request was taken, not that an opponent was found.
                        Down.NetUniversalRequestAck.Send(lobby.Net, RequestID.MatchRequest, ErrorCode.SUCCEED);
                        break;
                    case "poll":
                        // Nothing is called here: the client asks by itself once time has passed.
                        client.Skip(4);
                        client.Until(() => lobby.Hears(Up.NetQueryUnfinishedGame));
                        break;
                    case "cancel":
                        // The result of the cancelling hangs on the answer to the question that
                        // follows it: "no" makes it succeed, "yes" means that the match came first
                        // and is entered all the same.
                        wish!.Discard();
                        cancel = QXClient.CancelMatch();
                        client.Until(() => lobby.Hears(Up.NetCancelMatch));
                        client.Until(() => lobby.Hears(Up.NetQueryUnfinishedGame));
                        break;
                    case "back":
                        client.Succeed(QXClient.Reconnect("127.0.0.1", lobby.Port, ConnectionStatus.LOBBY));
                        // A new connection knows nothing of the wish, so the client has to ask
                        // whether a match was made meanwhile.
                        QXClient.MatchResume(0, default);
                        client.Until(() => lobby.Hears(Up.NetQueryUnfinishedGame));
                        break;
                    case "cut":
                        lobby.HangUp();
                        client.Until(() => !CNetworkManager.isConnected);
                        // Skips HearAll, whose ping could not be answered without a connection.
                        continue;
                    case "switch": ChangeModule(); break;
                    case "push": Down.NetMatchedAck.Send(lobby.Net, new("127.0.0.1", BattlePort)); break;
                    case "refusal": Down.NetMatchedAck.Send(lobby.Net, new("", 0, ResponseCode: ErrorCode.ERROR_MATCH_ALREADY_EXISTS)); break;
                    // Names the same port as a push does, since both tell of the same match.
                    // Whichever comes second must not lead to another entry.
                    case "yes": Down.NetQueryUnfinishedGameAck.Send(lobby.Net, new() { Host = "127.0.0.1", Port = BattlePort }); break;
                    case "no": Down.NetQueryUnfinishedGameAck.Send(lobby.Net, new() { ResponseCode = ErrorCode.ERROR_DATA_NOT_FOUND }); break;
                }
                HearAll();
            }
            // Lets an entry that the handler still holds up go through before the entries are
            // counted.
            ChangeModule();
            Assert.Equal(expected, entries);
            if (expected > 0) Assert.Equal(BattlePort, port);
            if (cancelled is not null) Assert.Equal(cancelled, client.Wait(cancel!));
            // "wish push cut" ends without a connection, and the run with the other handler needs
            // one.
            if (!CNetworkManager.isConnected) client.Succeed(QXClient.Reconnect("127.0.0.1", lobby.Port, ConnectionStatus.LOBBY));
        }
    }

    [Fact]
    public void The_last_connection_holds()
    {
        // Not waited for: the next Connect overtakes it, and HearAll then shows that the lobby's
        // connection is the one in use.
        QXClient.Connect(new(IPAddress.Loopback, other.Port));
        client.Succeed(QXClient.Connect(new(IPAddress.Loopback, lobby.Port)));
        HearAll();

        // Overtaken by the calls to the other peer, so it has to end as FAILED rather than stay
        // open.
        var given = QXClient.Reconnect("127.0.0.1", lobby.Port, ConnectionStatus.LOBBY);
        NetAsyncOperation up = QXClient.Reconnect("127.0.0.1", other.Port, ConnectionStatus.BATTLE), shared = QXClient.Reconnect("127.0.0.1", other.Port, ConnectionStatus.BATTLE);
        client.Succeed(up);
        client.Succeed(shared);
        Assert.Equal(ErrorCode.FAILED, client.Wait(given));
        Assert.Equal(ConnectionStatus.BATTLE, QXClient.CurrentServer);
        other.Accept();
        // One guest is from the first Connect, the other from both calls of Reconnect together. If
        // those two did not share a connection, there would be three.
        Assert.Equal(2, other.Guests);
    }

    [Fact]
    public void A_broken_answer_does_not_hold_up_the_next()
    {
        HearAll();
        // Carries the number of a message that the client knows, but a broken body. The ping after
        // it succeeds only if the client goes on reading.
        lobby.Send([8, 0, (byte)Down.NetUnlockChestAck.Number, 0, 0, 0, 0, 0, 255, 255]);
        HearAll();
    }

    void IClientView.Load(QXModuleManager.Modules module, BattleOrder? order)
    {
        entries++;
        // Expects a MatchOrder; any other order, or none, fails here.
        port = ((MatchOrder)order!).Server.Port;
    }

    IEnumerator IMatchHandler.OnAssignMatch()
    {
        // Gives one frame back at a time, so the client keeps running while the entry is held up.
        while (!isOver)
            yield return null;
    }

    /// <summary>The lobby has shown its opponent to the player, and goes.</summary>
    private void ChangeModule()
    {
        isOver = true;
        // The condition is false five times, 4 down to 0, and true at -1. These frames let the
        // handler see isOver before Stop; afterwards it is reset, so that the next match is held
        // up again.
        var frames = 5;
        client.Until(() => --frames < 0);
        QXClientBehaviour.Stop();
        isOver = false;
    }

    /// <summary>Until the client has heard everything that was said.</summary>
    private void HearAll()
    {
        var ping = QXClient.Ping();
        client.Until(() => lobby.Hears(Up.NetPing));
        // The pong is sent last on the same connection and messages arrive in order, so once the
        // ping succeeds, all that was sent before has been read.
        Down.NetPong.Send(lobby.Net);
        client.Succeed(ping);
    }
}
