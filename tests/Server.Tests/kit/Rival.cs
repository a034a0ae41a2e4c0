using System.Diagnostics;
using System.Net;
using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>
/// A player without engine and facade, so that a test can have several. Messages run inside <see cref="Until"/>; what they
/// brought stays in the properties.
/// </summary>
public sealed class Rival : IDisposable
{
    private readonly RunningServer server;
    private readonly string device = Guid.NewGuid().ToString("N");
    private CTechnologyTCP link = null!;
    private string code = "";
    private MultiCoreObjectProxySync? listed;
    private int answers;

    /// <param name="social">A social account, by which the server may know the player already.</param>
    public Rival(RunningServer server, string social = "")
    {
        this.server = server;
        Net = new(frame => link.Send(frame)) { NeedsNoMethod = static _ => true };
        Net.Receive(Down.NetGetRCodeAck, (string rcode, ErrorCode error, uint _) => Answer((LastCode, code) = (error, Learn(rcode))));
        Net.Receive(Down.NetUniversalRequestAck, (RequestID _, ErrorCode error) => Answer(LastCode = error));
        Net.Receive(Down.NetGetPlayerInfoAck, (int account, MultiCoreObjectProxySync sync) => Answer((Account, State) = (account, sync)));
        Net.Receive(Down.NetGetChestInfoAck, (ErrorCode _, MultiCoreObjectProxySync sync) => Answer(State = sync));
        Net.Receive(Down.NetMatchedAck, (QXNetGameServerInfo info) => { Learn((Matched = info).Value.Token); });
        Net.Receive(Down.NetQueryUnfinishedGameAck, (QXNetQueryUnfinishedGameAck found) =>
            Answer(Matched = new(found.Host, found.Port, Learn(found.Token), found.MatchID, found.ResponseCode)));
        Net.Receive(BattleDown.NetMatchCheckInAck, (QXNetWaitReady data) => SetUp(data));
        Net.Receive(BattleDown.NetRecvAction, (KSLSActionList turn) => Turn(turn));
        Net.Receive(BattleDown.NetRecvMultiAction, (KSMultiLSActionList turns) => turns.MultiActionList.ForEach(Turn));
        Net.Receive(Down.NetMatchOverAck, (int diff, bool hasError, KSDropResult _) => Over(diff, hasError));
        Net.Receive(Down.NetGetGameRecordListAck, (MultiCoreObjectProxySync sync) => Answer(listed = sync));
        Connect(server.LoginPort);
        Up.NetGetRCode.Send(Net, device, "", SocialIDType.GooglePlayService, social);
        Answered();
        Succeeded();
        EnterLobby();
    }

    public NetworkDefinition Net { get; }
    public bool IsConnected => link.IsConnected;
    public int Account { get; private set; }
    public MultiCoreObjectProxySync? State { get; private set; }
    public ErrorCode LastCode { get; private set; }
    public QXNetGameServerInfo? Matched { get; private set; }

    // What a match brings; whoever plays it puts his own in their place.
    public Action<QXNetWaitReady> SetUp { get; set; } = static _ => { };
    public Action<KSLSActionList> Turn { get; set; } = static _ => { };
    public Action<int, bool> Over { get; set; } = static (_, _) => { };

    public void EnterLobby()
    {
        Connect(server.LobbyPort);
        LogInAs(this);
        Succeeded();
        Up.NetGetPlayerInfo.Send(Net);
        Answered();
    }

    /// <summary>Goes on as that player on the connection that is open.</summary>
    public ErrorCode LogInAs(Rival player)
    {
        player.SendLogIn(Net);
        Answered();
        return LastCode;
    }

    /// <summary>Logs this player in on any connection.</summary>
    public void SendLogIn(NetworkDefinition net) => SendLogIn(net, device, code);

    public static void SendLogIn(NetworkDefinition net, string device, string code) => Up.NetLogin.Send(
        net, RequestID.Login, KSGameConfigDataCenter.GConfig.ABVersion, $$"""{"deviceID":"{{device}}","RCode":"{{code}}"}""", "", "", "", "", "", "", "", "");

    /// <summary>All that the server believes this client lacks.</summary>
    public MultiCoreObjectProxySync Catch()
    {
        Up.NetGetChestInfo.Send(Net);
        Answered();
        return State!;
    }

    /// <summary>Two players meet: both ask before either waits.</summary>
    public static (QXNetGameServerInfo, QXNetGameServerInfo) FindMatch(Rival one, Rival other, MatchType type)
    {
        one.SendAsk(type);
        other.SendAsk(type);
        one.Until(() => one.Matched is not null);
        other.Until(() => other.Matched is not null);
        return (one.Matched!.Value, other.Matched!.Value);
    }

    /// <summary>Asks for a match and waits until there is one.</summary>
    public QXNetGameServerInfo FindMatch(MatchType type)
    {
        Ask(type);
        Assert.Equal(ErrorCode.SUCCEED, LastCode);
        Until(() => Matched is not null);
        return Matched!.Value;
    }

    public ErrorCode Ask(MatchType type)
    {
        SendAsk(type);
        Answered();
        return LastCode;
    }

    private void SendAsk(MatchType type)
    {
        Matched = null;
        Up.NetMatchRequest.Send(Net, KSGameConfigDataCenter.GConfig.ABVersion, type, RequestID.MatchRequest);
    }

    public ErrorCode AskForUnfinished(int match = 0)
    {
        Up.NetQueryUnfinishedGame.Send(Net, match, KSGameConfigDataCenter.GConfig.ABVersion);
        Answered();
        return Matched!.Value.ResponseCode;
    }

    /// <summary>A record of the player as the server has it now.</summary>
    public T Get<T>(int id) where T : CoreObjectProxy, IRecord => (T)State!.UpdateList[new(T.Category, id)];

    /// <summary>The player's last match.</summary>
    public AutoGen.GameRecord LastMatch()
    {
        Up.NetGetGameRecordList.Send(Net, GameRecordListType.User, 0, KSGameConfigDataCenter.GConfig.ABVersion);
        Answered();
        return (AutoGen.GameRecord)listed!.UpdateList.Values.First();
    }

    /// <summary>The end of a match by its turns.</summary>
    public BattleSim Replay(AutoGen.GameRecord record)
    {
        var turns = new List<KSLSActionList>();
        Turn = turns.Add;
        Up.NetGetGameRecord.Send(Net, record.SerialNumber, RequestID.GetGameRecord);
        Answered();
        return new Quorvex.Server.Referee(Fighter.Content, GameRecord.Read(record) with { Turns = turns }).Sim;
    }

    public void Connect(int port)
    {
        link?.Close();
        link = new(Net.Unpack);
        var isThere = false;
        link.Connect(new(IPAddress.Loopback, port), () => isThere = true, () => Assert.Fail("no connection"));
        Until(() => isThere);
    }

    public void Answered()
    {
        var before = answers;
        Until(() => answers > before);
        answers = 0;
    }

    public void Until(Func<bool> condition)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Yield())
        {
            Assert.True(watch.Elapsed < Client.Patience, IsConnected ? "nothing came of it" : "the connection has ended");
            Work();
        }
    }

    /// <summary>Runs the messages that have come.</summary>
    public void Work()
    {
        link.Event();
        link.Pop();
    }

    public void Dispose() => link.Close();

    private void Answer(object _) => answers++;

    private void Succeeded() => Assert.True(LastCode == ErrorCode.SUCCEED, $"{LastCode} {string.Join('\n', server.Complaints)}");

    private string Learn(string secret)
    {
        if (secret.Length > 0)
            lock (server.Secrets) server.Secrets.Add(secret);
        return secret;
    }
}
