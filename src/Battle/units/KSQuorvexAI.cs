namespace Quorvex.Battle;

/// <summary>
/// A unit: a troop, a building or a core. This file holds what it is, where it stands and its frame; the others hold how it
/// fights and whom.
/// </summary>
public sealed partial class KSQuorvexAI : KSAI
{
    public const string SearchMoveStateID = "SEARCH_MOVE";
    public const string DeathStateID = "DEATH";
    public const string m_ForceMoveStateID = "MOVE";

    private readonly FInt32 radius;

    internal KSQuorvexAI(BattleSim sim, UnitDef def)
    {
        Sim = sim;
        Def = def;
        HP = new(def.MinHP);
        radius = def.Template.Radius;
        Buffs = new(this);
        Skills = new(this);
        Walk = new(this);
        Companions = new(this);
    }

    public BattleSim Sim { get; }
    public UnitDef Def { get; }

    /// <summary>For the view's own object.</summary>
    [View] public object? Tag { get; set; }

    /// <summary>Its number in the battle, from 0 in order of creation.</summary>
    public short SID { get; private set; }
    public QXBattlePlayerID PlayerID { get; private set; }
    public byte Side => PlayerID.Side;
    public int Level { get; private set; }
    public int MaxLevel { get; private set; }
    [Cache] public FInt32 LevelRatio { get; private set; }
    public KSGlobalEnum.UNIT_TYPE UnitType => Def.UnitType;

    public KSIntAttribute HP { get; private set; }
    public UnitBuffs Buffs { get; }
    public UnitSkills Skills { get; }
    public UnitWalk Walk { get; }
    public UnitCompanions Companions { get; }

    public FInt32 ExistTime { get; private set; }

    /// <summary>Remaining deploy delay: the unit stands, can be hurt and does nothing.</summary>
    public FInt32 DeployTime { get; private set; }

    /// <summary>The state to return to after an interruption.</summary>
    public string m_StandardStateID { get; internal set; } = SearchMoveStateID;
    public bool IsAIVisible { get; private set; } = true;

    public FVector3 Position { get; internal set; }

    /// <summary>Time spent walking, for skills that need a run-up.</summary>
    public FInt32 m_MoveTime { get; internal set; }

    /// <summary>A push as velocity and duration.</summary>
    public FVector3 m_PushBackDir { get; internal set; }
    public FInt32 m_PushBackTime { get; internal set; }

    /// <summary>The radius of its body, or that of whatever carries it.</summary>
    public FInt32 MaxColliderEdge => Companions.isPassenger ? Companions.Carrier.radius : radius;

    /// <summary>Where its projectiles start.</summary>
    public FVector3 ProjectPoint => Companions.Carrier.Position;

    /// <summary>Where units that it summons appear.</summary>
    public FVector3 SummonPoint => Side == 1 ? Position - Def.Template.SummonPoint : Position + Def.Template.SummonPoint;

    public bool IsDead { get; internal set; }
    public bool WillDestroy { get; internal set; }
    public bool IsDeadOrWillDestroy => IsDead || WillDestroy;

    /// <summary>Gone for good. Stored references to it read as none, see <see cref="StoredUnit.Live"/>.</summary>
    [Cache] public bool Removed { get; internal set; }

    /// <summary>The weight under which the unit manager filed it.</summary>
    public int? mWeight { get; internal set; }

    /// <summary>The cells it took as a building, to be freed when it goes. One that had to move aside took none.</summary>
    public CellRect? Cells { get; internal set; }

    /// <summary>The number of the last search that took this unit, see <see cref="KSQXAIManager.NextSearch"/>.</summary>
    [Cache] internal int FoundBySearch { get; set; }

    /// <summary>Set-up is over: skills that come now are cast at once where they would have been at set-up.</summary>
    internal bool IsInitialFinished { get; private set; }

    internal void Initial(QXBattlePlayerID playerID, int level, int maxLevel, FVector3 position, FInt32 deployTime)
    {
        SID = Sim.Units.NextSID();
        PlayerID = playerID;
        Level = level;
        MaxLevel = maxLevel;
        LevelRatio = KSQXAIManager.ConvertLevelRatio(level, maxLevel);
        Position = position;
        DeployTime = deployTime;
        HP = new((Def.MinHP * FInt32.Pow(FInt32.One + Def.HpMultiplier, level - 1)).ToInt());
        ResetPredictHp();
        ExistTime = new(Def.MinExistTime + (Def.MaxExistTime - Def.MinExistTime) * LevelRatio.ToFloat());
        foreach (var skill in Def.SkillIDs)
            Skills.CreateSkill(skill);

        var states = new KSState[Def.Template.States.Count];
        for (var i = 0; i < states.Length; i++)
            states[i] = new(this, Def.Template.States[i]);
        Take(states);

        Sim.Units.RegisterAI(this);
        Sim.View.UnitAdded(this);
        Begin();
        IsInitialFinished = true;
        Skills.CastInitialSkills();
        GlobalStateCheckCondition(KSCondLogic.CondType.INITIAL, 0);
    }

    /// <summary>A frame of a living unit.</summary>
    internal void Work()
    {
        if (DeployTime > 0)
        {
            DeployTime = FInt32.Max(DeployTime - KSGlobalDefine.GAME_FRAME_FIXED_SECONDS, FInt32.Zero);
            if (DeployTime > 0)
            {
                expected.Age();
                return;
            }
            Sim.View.DeployEnded(this);
        }
        EnterStates();
        Buffs.Step();
        CurrentState?.Do();
        GlobalState?.Do();
        expected.Age();
    }

    /// <summary>A frame of a dead unit: only its death goes on.</summary>
    internal void UpdateDeathStateOnly()
    {
        if (CurrentState?.m_StateID == DeathStateID) CurrentState.Do();
    }

    internal void ChangeState(string id)
    {
        // Only the state of death goes on after death: whoever left it would never go.
        if (IsDead && id != DeathStateID) return;
        if (TryEnter(id)) Buffs.ChangeState();
        else Sim.LogError($"AI[{Def}] No Match State[{id}]");
    }

    /// <summary>Sends the unit back to its work. A frozen one stays; the thaw sends it there.</summary>
    internal void ResumeIn(string state)
    {
        if (!Buffs.HasBuffWithType(KSQXBuff.BUFF_EFFECT.FROZEN)) ChangeState(state);
    }

    /// <summary>Sends the unit to a point: at once, or when it is no longer frozen or pushed.</summary>
    internal void ForceMove(FVector3 position)
    {
        Walk.PathFind(Position, position);
        m_StandardStateID = m_ForceMoveStateID;
        if (Buffs.HasBuffWithType(KSQXBuff.BUFF_EFFECT.FROZEN) || IsIn<KSPushBackLogic>()) return;
        ChangeState(m_ForceMoveStateID);
        m_StandardStateID = SearchMoveStateID;
    }

    internal void ForceMove(Byte2 cell) => ForceMove(Sim.Grid.GridToFPoint(cell));

    /// <summary>Puts the unit down at a point, or beside the river if it cannot fly: it would never get out of there.</summary>
    internal void PutDown(FVector3 position) => Position = Sim.Grid.KeepDry(Def, position, Side);

    internal void SetVisible(bool visible)
    {
        IsAIVisible = visible;
        Sim.View.VisibleChanged(this);
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(SID), SID);
        v.Value(nameof(Def), Def.ID);
        v.Value(nameof(PlayerID), PlayerID);
        v.Value(nameof(Level), Level);
        v.Value(nameof(MaxLevel), MaxLevel);
        HP.Visit(ref v, nameof(HP));
        v.Value(nameof(ExistTime), ExistTime);
        v.Value(nameof(DeployTime), DeployTime);
        v.Value(nameof(m_StandardStateID), m_StandardStateID);
        v.Value(nameof(IsAIVisible), IsAIVisible);
        v.Value(nameof(IsDead), IsDead);
        v.Value(nameof(WillDestroy), WillDestroy);
        v.Value(nameof(mWeight), mWeight ?? -1);
        v.Value(nameof(Cells), Cells?.Min ?? default);
        v.Value(nameof(Cells), Cells?.Max ?? default);
        v.Value(nameof(IsInitialFinished), IsInitialFinished);
        VisitStates(ref v);
        Skills.Visit(ref v);
        Buffs.Visit(ref v);
        VisitCombat(ref v);
        VisitTargets(ref v);
        v.Value(nameof(Position), Position);
        v.Value(nameof(m_MoveTime), m_MoveTime);
        v.Value(nameof(m_PushBackDir), m_PushBackDir);
        v.Value(nameof(m_PushBackTime), m_PushBackTime);
        Walk.Visit(ref v);
        Companions.Visit(ref v);
    }
}
