using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>Plays the seats that nobody sits in: the battle runs along, and computer players look at it.</summary>
internal sealed class ComputerSeats : IActionSink
{
    private readonly BattleSim sim;
    private readonly List<PlayerControl> controls = [];
    private readonly List<QXNPCAI> computers = [];
    private readonly HashSet<int> seats;
    private List<KSLSAction> planned = [];

    /// <param name="record">The match so far.</param>
    /// <param name="players">Who plays the seats, and how well.</param>
    public ComputerSeats(BattleContent content, Battle.GameRecord record, IReadOnlyDictionary<int, NpcSettings> players)
    {
        seats = [.. players.Keys];
        sim = new Referee(content, record).Sim;
        sim.Outbox = this;
        for (var seat = 0; seat < record.PlayerCount; seat++)
            controls.Add(new(sim, new(seat), localHuman: false));
        foreach (var (seat, settings) in players)
            computers.Add(new(controls, seat, seat ^ 1, settings, unchecked(record.RandomSeed + seat)));
    }

    /// <summary>Plays a match to its end without anybody else.</summary>
    public static (Battle.GameRecord Match, BattleSim End) PlayAll(BattleContent content, Battle.GameRecord match, NpcSettings settings)
    {
        var seats = new ComputerSeats(content, match, Enumerable.Range(0, match.PlayerCount).ToDictionary(seat => seat, _ => settings));
        var turns = new List<KSLSActionList>();
        for (var turn = KSLSActionList.Empty; seats.sim.State != State.FINISH; turn = new([.. seats.Play(turn).Take(KSLSActionList.MaxStored)]))
            turns.Add(turn);
        return (match with { Turns = turns }, seats.sim);
    }

    public bool IsOver => sim.State == State.FINISH;

    /// <summary>Runs a turn, and gives what the computers do in the next one.</summary>
    public List<KSLSAction> Play(KSLSActionList turn)
    {
        sim.RunTurn(turn);
        for (var frame = 0; frame < KSGlobalDefine.GAME_TURN_FRAMES && sim.State != State.FINISH; frame++)
        {
            sim.Step();
            foreach (var control in controls)
                control.Work();
            foreach (var computer in computers)
                computer.Work();
        }
        (var done, planned) = (planned, []);
        return done;
    }

    /// <summary>Rules queue actions too; clients tell those by themselves.</summary>
    void IActionSink.Add(KSLSAction action)
    {
        if (action.ActionType is not (KSLSAction.CoreDeath or KSLSAction.INVSIG) && seats.Contains(action.PlayerID.Index)) planned.Add(action);
    }
}
