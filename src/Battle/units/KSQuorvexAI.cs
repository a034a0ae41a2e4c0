namespace Quorvex.Battle;

/// <summary>
/// A unit: a troop, a building or a core. This file holds what it is and its frame; its other files hold its skills,
/// buffs, fights, targets, ways and companions.
/// </summary>
public sealed partial class KSQuorvexAI : KSAI
{
    public const string SearchMoveStateID = "SEARCH_MOVE";
    public const string DeathStateID = "DEATH";
    public const string m_ForceMoveStateID = "MOVE";

    private readonly FInt32 radius;
    private bool m_CurrentStateNeedFirstDo, m_GlobalStateNeedFirstDo;

    internal KSQuorvexAI(BattleSim sim, UnitDef def)
    {
        Sim = sim;
        Def = def;
        HP = new(def.MinHP);
        radius = def.Template.Radius;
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
    public FInt32 ExistTime { get; private set; }

    /// <summary>Remaining deploy delay: the unit stands, can be hurt and does nothing.</summary>
    public FInt32 DeployTime { get; private set; }

    /// <summary>The state to return to after an interruption.</summary>
    public string m_StandardStateID { get; internal set; } = SearchMoveStateID;
    public bool IsAIVisible { get; private set; } = true;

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
        PredictHp = HP.m_Current;
        ExistTime = new(Def.MinExistTime + (Def.MaxExistTime - Def.MinExistTime) * LevelRatio.ToFloat());
        foreach (var skill in Def.SkillIDs)
            CreateSkill(skill);

        var states = new KSState[Def.Template.States.Count];
        for (var i = 0; i < states.Length; i++)
            states[i] = new(this, Def.Template.States[i]);
        States = states;
        foreach (var state in states)
            state.Register();

        Sim.Units.RegisterAI(this);
        Sim.View.UnitAdded(this);
        CurrentState = FindState(m_InitialStateID);
        GlobalState = FindState(m_GlobalStateID);
        m_CurrentStateNeedFirstDo = CurrentState is not null;
        m_GlobalStateNeedFirstDo = GlobalState is not null;
        IsInitialFinished = true;
        CastInitialSkills();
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
                ChildUpdate();
                return;
            }
            Sim.View.DeployEnded(this);
        }
        if (m_CurrentStateNeedFirstDo)
        {
            m_CurrentStateNeedFirstDo = false;
            CurrentState?.FirstDo();
        }
        if (m_GlobalStateNeedFirstDo)
        {
            m_GlobalStateNeedFirstDo = false;
            GlobalState?.FirstDo();
        }
        StepBuffs();
        CurrentState?.Do();
        GlobalState?.Do();
        ChildUpdate();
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
        if (FindState(id) is not { } state)
        {
            Sim.LogError($"AI[{Def}] No Match State[{id}]");
            return;
        }
        CurrentState?.FinalDo();
        CurrentState = state;
        state.FirstDo();
        m_CurrentStateNeedFirstDo = false;
        for (var i = 0; i < Buffs.Count; i++)
            Buffs[i].AIChangeState();
    }

    /// <summary>Sends the unit back to its work. A frozen one stays; the thaw sends it there.</summary>
    private void ResumeIn(string state)
    {
        if (!HasBuffWithType(KSQXBuff.BUFF_EFFECT.FROZEN)) ChangeState(state);
    }

    /// <summary>Tells the conditions of the "GLOBAL" state that something happened to the unit.</summary>
    internal void GlobalStateCheckCondition(KSCondLogic.CondType type, int id)
    {
        if (FindState(m_GlobalStateID) is not { } state) return;
        for (var i = 0; i < state.LoopLogic.Count; i++)
            if (state.LoopLogic[i] is KSCondLogic { Enabled: true } condition)
                condition.CheckCondition(type, id);
    }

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
        v.Value(nameof(CurrentState), CurrentState?.m_StateID);
        v.Value(nameof(m_CurrentStateNeedFirstDo), m_CurrentStateNeedFirstDo);
        v.Value(nameof(m_GlobalStateNeedFirstDo), m_GlobalStateNeedFirstDo);
        for (var i = 0; i < States.Count; i++)
            States[i].Visit(ref v);
        VisitSkills(ref v);
        VisitBuffs(ref v);
        VisitCombat(ref v);
        VisitTargets(ref v);
        VisitMovement(ref v);
        VisitCompanions(ref v);
    }

    private void ChildUpdate() => AgePredictions();
}
