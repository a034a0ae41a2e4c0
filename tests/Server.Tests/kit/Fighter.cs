using Quorvex.Battle;

namespace Server.Tests;

/// <summary>Plays a match at the server as the game does: with a battle of its own, fed by the server's turns.</summary>
public sealed class Fighter
{
    internal static readonly BattleContent Content = BattleContent.Load(ContentFolder.Path, BattleLog.None);

    private readonly Rival rival;
    private readonly List<PlayerControl> controls = [];
    private readonly List<QXNPCAI> minds = [];
    private readonly KSLSManager turns = new(KSLSManager.Mode.Multiple);
    private QXNetWaitReady? setUp;
    private BattleSim? sim;
    private bool isLate = true;

    /// <param name="seats">Those that a computer player leads here; the own one unless others are named.</param>
    public Fighter(Rival rival, QXNetGameServerInfo match, int[]? seats = null)
    {
        this.rival = rival;
        var net = rival.Net;
        rival.SetUp = data => setUp = data;
        rival.Turn = turns.RecvAction;
        rival.Over = (diff, hasError) => (TrophyDiff, HasError) = (diff, hasError);
        turns.OnSend = actions => BattleUp.NetSendAction.Send(net, actions);
        rival.Connect(match.Port);
        Up.NetMatchCheckIn.Send(net, rival.Account, match.MatchID, match.Token);
        rival.Until(() => setUp is not null || !rival.IsConnected);
        if (!IsIn) return;
        Begin(setUp!, seats);
        Up.NetMatchStart.Send(net);
    }

    public bool IsIn => setUp is { IsSuccess: true };
    public int Seat => setUp!.PlayerID.Index;
    public BattleSim Sim => sim!;
    public int Turns => turns.CLSTurn + 1;

    /// <summary>None until the server has told how the match ended.</summary>
    public int? TrophyDiff { get; private set; }
    public bool HasError { get; private set; }

    public bool HasEnded => TrophyDiff is not null;

    /// <summary>Plays the turns that have come, up to a certain one if need be.</summary>
    public Fighter Work(int until = int.MaxValue)
    {
        rival.Work();
        while (Turns < until && Sim.State != State.FINISH && turns.LockStepTurn())
        {
            // What has gone on without him he only watches.
            turns.BlockEvents = isLate &= turns.PendingCount > 0;
            for (var frame = 0; frame < KSGlobalDefine.GAME_TURN_FRAMES && Sim.State != State.FINISH; frame++)
            {
                Sim.Step();
                if (isLate) continue;
                controls.ForEach(control => control.Work());
                minds.ForEach(mind => mind.Work());
                turns.SendAction();
            }
            if (Sim.State == State.FINISH) SayOver();
        }
        return this;
    }

    public void SayOver()
    {
        turns.BlockEvents = false;
        turns.ClearUserAction();
        turns.Add(KSMatchOverAction.Create());
        turns.SendAction();
    }

    private void Begin(QXNetWaitReady match, int[]? seats)
    {
        var data = new QXBattleData();
        data.Reset(Content, QXBattleData.Mode.Multiple, match.PlayerCount, match.MatchID, match.MatchType, match.RandomSeed, new() { Players = match.Players }, match.PlayerID);
        sim = new(Content, data, BattleLog.None);
        turns.Attach(sim);
        for (var seat = 0; seat < match.PlayerCount; seat++)
            controls.Add(new(sim, new(seat), localHuman: false));
        foreach (var seat in seats ?? [match.PlayerID.Index])
            minds.Add(new(controls, seat, seat ^ 1, new(40, 100), seat));
        sim.PlaceCores();
        sim.Begin();
    }
}
