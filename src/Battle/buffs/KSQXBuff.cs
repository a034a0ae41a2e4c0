namespace Quorvex.Battle;

/// <summary>A change to one unit for a time. Its component does the work.</summary>
public sealed class KSQXBuff
{
    public enum BUFF_EFFECT
    {
        NONE, FEAR, SHIELD, IMMUNITY, MOVE_SPEED, ATK, ATK_SPEED, ATK_RANGE, MAX_HP, RECOVERY, ATK_BLOOD, FROZEN, WEIGHT, INVISIBLE,
        X2, X3, BUFF_SKILL, NEAR_TO_FAR, MAX,
    }

    public enum BUFF_TYPE
    {
        NON_REMOVABLE_BUFF, REMOVABLE_BUFF, NON_REMOVABLE_DEBUFF, REMOVABLE_DEBUFF, EQUIPMENT_BUFF, EQUIPMENT_DEBUFF, MAX,
    }

    /// <summary>What happens when a unit gets the same buff again.</summary>
    public enum BUFF_RULE { COEXIST, NO_COEXIST, NO_COEXIST_NO_RESET, ACCMULATION, MAX }

    /// <summary>Seconds from which a buff counts as lasting for ever, and never grows.</summary>
    private const int Permanent = 3600;

    /// <summary>How often each cancel of the definition has counted.</summary>
    private readonly int[] m_Counts;

    /// <summary>Seconds since the component acted.</summary>
    private FInt32 m_TriggerTime;

    internal KSQXBuff(BuffDef def, KSQuorvexAI owner, KSQuorvexAI? caster, int cardLevel, FInt32 cardLevelRatio)
    {
        Def = def;
        ownerAI = owner;
        casterAI = caster;
        this.cardLevel = cardLevel;
        this.cardLevelRatio = cardLevelRatio;
        m_Counts = def.Cancels.Count == 0 ? [] : new int[def.Cancels.Count];
        buffTime = def.MinDurationTime + (def.MaxDurationTime - def.MinDurationTime) * owner.LevelRatio;
        if (def.BuffEffect is < 0 or >= BUFF_EFFECT.MAX)
            Sim.LogError($"KSQXBuff BuffData[{def}] BuffEffect[{(int)def.BuffEffect}] Miss...");
        BuffDo = KSBuffDo.Create(def.BuffEffect);
        BuffDo.Initial(this);
    }

    public BuffDef Def { get; }
    public KSQuorvexAI ownerAI { get; }
    public KSQuorvexAI? casterAI { get; }

    /// <summary>The level of the card that gave it, by which its values grow.</summary>
    public int cardLevel { get; }
    public FInt32 cardLevelRatio { get; }
    public BUFF_TYPE buffType => Def.BuffType;
    public BUFF_EFFECT buffEffect => Def.BuffEffect;

    /// <summary>Seconds in all, and seconds since the start or the last reset.</summary>
    public FInt32 buffTime { get; internal set; }
    public FInt32 CurrentTime { get; private set; }
    internal KSBuffDo BuffDo { get; }

    /// <summary>It has ended; the unit's next buff pass takes it away.</summary>
    public bool Dissolve { get; private set; }

    internal void KillBuff() => Dissolve = true;
    internal T? GetBuffDoAs<T>() where T : KSBuffDo => BuffDo as T;

    /// <summary>Once, when the unit got it.</summary>
    internal void FirstDo()
    {
        Show(Cue.FIRST_DO);
        if (Def.Interval <= 0) BuffDo.BuffDo();
    }

    /// <summary>A frame.</summary>
    internal void DoBuff()
    {
        if (Dissolve) return;
        if (Def.Interval != 0)
        {
            m_TriggerTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
            if (m_TriggerTime >= Def.Interval)
            {
                BuffDo.BuffDo();
                m_TriggerTime = FInt32.Zero;
            }
        }
        CurrentTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        if (CurrentTime >= buffTime) KillBuff();
    }

    /// <summary>Once, when the unit no longer has it.</summary>
    internal void FinalDo()
    {
        Sim.View.BuffCueStop(Def.ID, ownerAI);
        Show(Cue.FINAL_DO);
        BuffDo.FinalDo();
        if (Def.EndTriggeredProb <= 0 || Def.EndTriggeredSkill == 0) return;
        if (Sim.Content.Skill(Def.EndTriggeredSkill) is not { } skill)
        {
            Sim.LogError($"KSQXBuff BuffData[{Def}] EndTriggeredSkill[{Def.EndTriggeredSkill}] Miss...");
            return;
        }
        if (Sim.Data.NextProb(Def.EndTriggeredProb)) new KSUnitSkill(skill, ownerAI) { targetPos = ownerAI.Position }.Cast();
    }

    /// <summary>Starts it anew.</summary>
    internal void Reset()
    {
        Show(Cue.BUFF_RESET);
        Array.Clear(m_Counts);
        CurrentTime = FInt32.Zero;
        m_TriggerTime = FInt32.Zero;
        Dissolve = false;
        BuffDo.Reset();
    }

    /// <summary>Takes in a new buff of its kind, which is then forgotten.</summary>
    internal void Accumulate(KSQXBuff other)
    {
        Show(Cue.BUFF_ACCUMULATE);
        if (buffTime < Permanent && other.buffTime < Permanent) buffTime += other.buffTime;
        BuffDo.Accumulate(other.BuffDo);
    }

    internal void AICastSkillAttack() => CountCancel(BuffCancelDef.ByAttacks);

    /// <param name="handled">A component has taken the hit, and reports it itself.</param>
    internal void AIUnderAttack(bool handled)
    {
        if (handled || !BuffDo.BuffDoProcessUnderAttack) CountCancel(BuffCancelDef.ByHits);
    }

    /// <summary>The unit entered a state: being pushed or frozen may end the buff.</summary>
    internal void AIChangeState()
    {
        for (var i = 0; i < Def.Cancels.Count; i++)
        {
            if (Def.Cancels[i] is not { Type.Int: BuffCancelDef.ByState } slot) continue;
            if (IsEndedBy(slot.Cond1.Int) || IsEndedBy(slot.Cond2.Int) || IsEndedBy(slot.Cond3.Int) || IsEndedBy(slot.Cond4.Int))
                KillBuff();
        }
    }

    /// <summary>True for a mere mark with that number.</summary>
    public bool CheckID(int id) => Def.BuffEffect == BUFF_EFFECT.NONE && Def.ID == id;

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(Def), Def.ID);
        v.Value(nameof(casterAI), casterAI);
        v.Value(nameof(cardLevel), cardLevel);
        v.Value(nameof(cardLevelRatio), cardLevelRatio);
        v.Value(nameof(buffTime), buffTime);
        v.Value(nameof(CurrentTime), CurrentTime);
        v.Value(nameof(m_TriggerTime), m_TriggerTime);
        v.Value(nameof(Dissolve), Dissolve);
        v.Values(nameof(m_Counts), m_Counts);
        BuffDo.Visit(ref v);
    }

    private BattleSim Sim => ownerAI.Sim;

    private void Show(Cue moment) => Sim.View.BuffCue(Def.ID, ownerAI, moment);

    private void CountCancel(int type)
    {
        for (var i = 0; i < m_Counts.Length; i++)
        {
            if (Def.Cancels[i].Type.Int != type || Def.Cancels[i].Count(cardLevelRatio) is not (> 0 and var last)) continue;
            if (++m_Counts[i] >= last) KillBuff();
        }
    }

    private bool IsEndedBy(int stateCode) => stateCode switch
    {
        1 => ownerAI.IsIn<KSPushBackLogic>(),
        2 => ownerAI.IsIn<KSFrozenLogic>(),
        _ => false,
    };
}
