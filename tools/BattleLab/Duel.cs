namespace Quorvex.Battle.Lab;

/// <summary>Makes whoever plays the seat; the result is called after every frame.</summary>
internal delegate Action SeatPlayer(IReadOnlyList<PlayerControl> controls, int seat);

/// <summary>A whole match between players in this process, driven as the client drives an offline one.</summary>
internal sealed class Duel
{
    private readonly GameRecord _record;
    private readonly KSLSManager _turns = new(KSLSManager.Mode.Single);
    private readonly List<PlayerControl> _controls = [];
    private readonly List<Action> _players = [];

    /// <param name="setUp">Players and seed. The turns are made here.</param>
    public Duel(BattleContent content, GameRecord setUp, SeatPlayer player, IBattleLog log)
    {
        _record = setUp;
        Sim = Lab.Replay.Prepare(content, setUp, log);
        _turns.Attach(Sim);
        for (var seat = 0; seat < setUp.PlayerCount; seat++)
            _controls.Add(new(Sim, new(seat), localHuman: false));
        for (var seat = 0; seat < setUp.PlayerCount; seat++)
            _players.Add(player(_controls, seat));
        Sim.PlaceCores();
        Sim.Begin();
    }

    public BattleSim Sim { get; }

    /// <summary>Before each turn.</summary>
    public List<ulong> Hashes { get; } = [];

    /// <summary>The match as far as it was played.</summary>
    public GameRecord Record => new()
    {
        PlayerCount = _record.PlayerCount,
        MatchID = _record.MatchID,
        MatchType = _record.MatchType,
        RandomSeed = _record.RandomSeed,
        Players = _record.Players,
        Turns = _turns.TurnsRun(),
    };

    public Duel Play()
    {
        while (Step()) { }
        return this;
    }

    /// <summary>One frame, or false once the match is over.</summary>
    public bool Step()
    {
        if (Sim.Frame % KSGlobalDefine.GAME_TURN_FRAMES == 0)
        {
            Hashes.Add(Sim.Hash());
            _turns.LockStepTurn();
        }
        else _turns.SendAction();
        Sim.Step();
        if (Sim.State == State.FINISH) return false;
        foreach (var control in _controls)
            control.Work();
        foreach (var player in _players)
            player();
        return true;
    }
}
