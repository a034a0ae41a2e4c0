using System.Diagnostics;

namespace Quorvex.Battle.Lab;

/// <summary>Makes whoever plays the seat; the result is called after every frame.</summary>
internal delegate Action SeatPlayer(IReadOnlyList<PlayerControl> controls, int seat);

/// <summary>A whole match between players in this process, driven as the client drives an offline one.</summary>
internal sealed class Duel
{
    private readonly KSLSManager turns = new(KSLSManager.Mode.Single);
    private readonly List<PlayerControl> controls = [];
    private readonly List<Action> players = [];

    /// <param name="setUp">Players and seed. The turns are made here.</param>
    public Duel(BattleContent content, GameRecord setUp, SeatPlayer player, IBattleLog log)
    {
        Sim = Lab.Replay.Prepare(content, setUp, log);
        turns.Attach(Sim);
        for (var seat = 0; seat < setUp.PlayerCount; seat++)
            controls.Add(new(Sim, new(seat), localHuman: false));
        for (var seat = 0; seat < setUp.PlayerCount; seat++)
            players.Add(player(controls, seat));
        Sim.PlaceCores();
        Sim.Begin();
    }

    public BattleSim Sim { get; }

    /// <summary>Where the time went, for whoever wants to know.</summary>
    public PhaseTimes? Time { get; set; }

    /// <summary>Before each turn.</summary>
    public List<ulong> Hashes { get; } = [];

    /// <summary>A hash takes longer than a frame: commands that only want the outcome do without.</summary>
    public bool KeepsHashes { get; set; } = true;

    /// <summary>The match as far as it was played.</summary>
    public GameRecord Record => Sim.Data.ToRecord(turns.TurnsRun());

    public Duel Play()
    {
        while (Step()) { }
        return this;
    }

    /// <summary>One frame, or false once the match is over.</summary>
    public bool Step()
    {
        Time?.Start();
        if (IsTurnDue)
        {
            if (KeepsHashes) Hashes.Add(Sim.Hash());
            Time?.Hash += Time.Lap();
            turns.LockStepTurn();
        }
        else turns.SendAction();
        Time?.Actions += Time.Lap();
        Sim.Step();
        Time?.Battle += Time.Lap();
        if (Sim.State == State.FINISH) return false;
        foreach (var control in controls)
            control.Work();
        foreach (var player in players)
            player();
        Time?.Players += Time.Lap();
        return true;
    }

    private bool IsTurnDue => Sim.Frame % KSGlobalDefine.GAME_TURN_FRAMES == 0;
}

/// <summary>Ticks of the stopwatch for the parts of a frame.</summary>
internal sealed class PhaseTimes
{
    private long last;

    public long Hash { get; set; }
    public long Actions { get; set; }
    public long Battle { get; set; }
    public long Players { get; set; }

    public void Start() => last = Stopwatch.GetTimestamp();

    /// <summary>Since the last call.</summary>
    public long Lap()
    {
        var from = last;
        Start();
        return last - from;
    }
}
