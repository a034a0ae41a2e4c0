namespace Quorvex.Battle;

/// <summary>The time state of a match.</summary>
public enum State { WAIT_START, FINISH, NORMAL, DOUBLE, EXTRA }

/// <summary>
/// One battle, used by one thread at a time. The same content, set-up and turns give the same battle everywhere:
/// nothing in here knows of time, windows or who is watching.
/// </summary>
public sealed class BattleSim
{
    public const int GoalsToWin = 3;

    private readonly RepeatedErrors errors;
    private readonly int totalTime, doubleTime, extraTime;

    public BattleSim(BattleContent content, QXBattleData data, IBattleLog log)
    {
        Content = content;
        Data = data;
        errors = new(log);
        totalTime = (int)content.Config.TotalTime;
        doubleTime = (int)content.Config.DoubleCrystalTime;
        extraTime = (int)content.Config.ExtraTime;
        LeftTime = totalTime;
        Grid = new(content.Stage);
        Scene = new(this);
        Units = new(this);
        Crystals = new(this);
        Cards = new(this);
    }

    public BattleContent Content { get; }
    public QXBattleData Data { get; }

    /// <summary>Is told every moment worth showing. <see cref="BattleView.None"/> mutes.</summary>
    public IBattleView View { get; set; } = BattleView.None;

    /// <summary>Takes the actions that rules queue. <see cref="ActionSink.None"/> drops them.</summary>
    public IActionSink Outbox { get; set; } = ActionSink.None;

    /// <summary>
    /// Lets the exception of a rule out of the frame, for tests and tools. A match logs it and goes on: every client
    /// fails at the same place, so they stay equal.
    /// </summary>
    [View] public bool Strict { get; set; }

    public KSBattleGrid Grid { get; }
    public BattleScene Scene { get; }
    public KSQXAIManager Units { get; }
    public QXBattleCostSystem Crystals { get; }
    public QXBattleCardSystem Cards { get; }

    public int Frame { get; private set; }
    public State State { get; private set; }

    /// <summary>Seconds left in the current phase.</summary>
    public FInt32 LeftTime { get; private set; }

    /// <summary>Seconds played.</summary>
    public FInt32 AccTime { get; private set; }

    internal BattlePools Pools { get; } = new();

    /// <summary>How many casts run inside each other at this moment.</summary>
    [Cache] internal int CastDepth { get; set; }

    /// <summary>Sets up everybody's cores, after the opening.</summary>
    public void PlaceCores() => Scene.CreateCoreUnit();

    /// <summary>Deals the hands and starts crystals and clock.</summary>
    public void Begin()
    {
        Cards.DrawAllCard();
        Crystals.Enabled = true;
        Enter(State.NORMAL);
    }

    /// <summary>Runs the actions of a turn, each to its end before the next. Due before frames 0, 8, 16 ...</summary>
    public void RunTurn(KSLSActionList turn)
    {
        for (var i = 0; i < turn.Count; i++)
        {
            try { turn[i].Do(this); }
            catch (Exception error) when (Survives(error, turn[i])) { }
        }
    }

    /// <summary>Runs a turn and all frames up to the next.</summary>
    public void PlayTurn(KSLSActionList turn)
    {
        RunTurn(turn);
        for (var frame = 0; frame < KSGlobalDefine.GAME_TURN_FRAMES && State != State.FINISH; frame++)
            Step();
    }

    /// <summary>One frame of 1/32 s.</summary>
    public void Step()
    {
        AccTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        Crystals.DoGameTurn();
        Cards.DoGameTurn();
        Scene.DoGameTurn();
        Units.DoGameTurn();
        StepTimeState();
        Frame++;
        View.FrameDone();
    }

    /// <summary>A number over everything a later frame can read. Equal battles have equal numbers.</summary>
    public ulong Hash()
    {
        var hash = new HashVisitor();
        Visit(ref hash);
        return hash.Value;
    }

    /// <summary>Writes what <see cref="Hash"/> covers, one named value a line, to find where two battles part.</summary>
    public void Dump(TextWriter to)
    {
        var dump = new DumpVisitor(to);
        Visit(ref dump);
    }

    /// <summary>Reports a mistake in the content or in a peer's action. The battle goes on.</summary>
    internal void LogError(string text) => errors.Add(text);

    /// <summary>For the exception filters around rules: logs and swallows, unless the battle is strict.</summary>
    internal bool Survives(Exception error, object where)
    {
        if (Strict) return false;
        LogError($"{where}: {error}");
        return true;
    }

    // Every test reads what the frame before wrote, so each change comes one frame after its time.
    private void StepTimeState()
    {
        if (State is State.WAIT_START or State.FINISH) return;
        var (goals, rival) = (Data.Goals[0], Data.Goals[1]);
        var elapsed = Frame * KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        if (goals == GoalsToWin || rival == GoalsToWin || (State == State.EXTRA && (LeftTime <= 0 || goals != rival)))
        {
            Enter(State.FINISH);
            return;
        }
        switch (State)
        {
            case State.NORMAL:
                var isDouble = LeftTime < totalTime - doubleTime;
                LeftTime = totalTime - elapsed;
                if (!isDouble) return;
                Crystals.ChangeGenerateTime((float)Content.Config.DoubleCrystalGenerateRate(Data.PlayerCount));
                Enter(State.DOUBLE);
                return;
            case State.DOUBLE when LeftTime > 0:
                LeftTime = totalTime - elapsed;
                return;
            case State.DOUBLE when goals != rival:
                Enter(State.FINISH);
                return;
            case State.DOUBLE:
                LeftTime = totalTime + extraTime - elapsed;
                Enter(State.EXTRA);
                return;
            default:
                LeftTime = totalTime + extraTime - elapsed;
                return;
        }
    }

    private void Enter(State state)
    {
        State = state;
        View.PhaseChanged();
    }

    private void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(Frame), Frame);
        v.Value(nameof(State), (int)State);
        v.Value(nameof(LeftTime), LeftTime);
        v.Value(nameof(AccTime), AccTime);
        Data.Visit(ref v);
        Grid.Visit(ref v);
        Crystals.Visit(ref v);
        Cards.Visit(ref v);
        Scene.Visit(ref v);
        Units.Visit(ref v);
    }
}
