using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>Plays the seats of simulated players: computer players look at the referee's battle.</summary>
internal sealed class ComputerSeats : IActionSink
{
    private readonly BattleSim sim;
    private readonly List<PlayerControl> controls = [];
    private readonly List<QXNPCAI> computers = [];
    private readonly HashSet<int> seats;
    private List<KSLSAction> planned = [];

    /// <param name="players">Who plays the seats, and how well.</param>
    public ComputerSeats(Referee referee, IReadOnlyDictionary<int, NpcSettings> players)
    {
        seats = [.. players.Keys];
        sim = referee.Sim;
        sim.Outbox = this;
        for (var seat = 0; seat < sim.Data.PlayerCount; seat++)
            controls.Add(new(sim, new(seat), localHuman: false));
        foreach (var (seat, settings) in players)
            computers.Add(new(controls, seat, seat ^ 1, settings, unchecked(sim.Data.Random.seed + seat)));
    }

    /// <summary>Plays a match to its end without anybody else.</summary>
    public static (Battle.GameRecord Match, BattleSim End) PlayAll(BattleContent content, Battle.GameRecord match, NpcSettings settings)
    {
        var referee = new Referee(content, match);
        var seats = new ComputerSeats(referee, Enumerable.Range(0, match.PlayerCount).ToDictionary(seat => seat, _ => settings));
        var (turns, next) = (new List<KSLSActionList>(), new List<KSLSAction>());
        while (referee.Sim.State != State.FINISH)
        {
            referee.BeginTurn();
            turns.Add(new([.. next.Select(referee.Admit).OfType<KSLSAction>()]));
            next = seats.Play();
        }
        return (match with { Turns = turns }, referee.Sim);
    }

    /// <summary>Runs the battle to the next turn, and gives what the computers do then.</summary>
    public List<KSLSAction> Play()
    {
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

    /// <summary>Rules queue actions too; they are for the server, which sees them here.</summary>
    void IActionSink.Add(KSLSAction action)
    {
        if (action.ActionType is not (KSLSAction.CoreDeath or KSLSAction.INVSIG) && seats.Contains(action.PlayerID.Index)) planned.Add(action);
    }
}
