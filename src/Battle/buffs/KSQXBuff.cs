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

    internal KSQXBuff(BuffDef def, KSQuorvexAI owner, KSQuorvexAI? caster, int cardLevel, FInt32 cardLevelRatio)
    {
        Def = def;
        ownerAI = owner;
        casterAI = caster;
        this.cardLevel = cardLevel;
        this.cardLevelRatio = cardLevelRatio;
        BuffDo = KSBuffDo.Create(def.BuffEffect);
        BuffDo.Initial(this);
    }

    public BuffDef Def { get; }
    public KSQuorvexAI ownerAI { get; }
    public KSQuorvexAI? casterAI { get; }

    /// <summary>The level of the card that gave it, by which its values grow.</summary>
    public int cardLevel { get; }
    public FInt32 cardLevelRatio { get; }
    public KSQXBuff.BUFF_TYPE buffType => Def.BuffType;
    public KSQXBuff.BUFF_EFFECT buffEffect => Def.BuffEffect;

    /// <summary>Seconds in all, and seconds since the start or the last reset.</summary>
    public FInt32 buffTime { get; internal set; }
    public FInt32 CurrentTime { get; private set; }
    internal KSBuffDo BuffDo { get; }

    /// <summary>It has ended; the unit's next buff pass takes it away.</summary>
    public bool Dissolve { get; private set; }

    internal void KillBuff() => Dissolve = true;
    internal T? GetBuffDoAs<T>() where T : KSBuffDo => BuffDo as T;

    /// <summary>Once, when the unit got it.</summary>
    internal void FirstDo() => throw new NotImplementedException("H effects, buffs");

    /// <summary>A frame.</summary>
    internal void DoBuff() => throw new NotImplementedException("H effects, buffs");

    /// <summary>Once, when the unit no longer has it.</summary>
    internal void FinalDo() => throw new NotImplementedException("H effects, buffs");

    /// <summary>Starts it anew.</summary>
    internal void Reset() => throw new NotImplementedException("H effects, buffs");

    /// <summary>Takes in a new buff of its kind, which is then forgotten.</summary>
    internal void Accumulate(KSQXBuff other) => throw new NotImplementedException("H effects, buffs");

    internal void AICastSkillAttack() => throw new NotImplementedException("H effects, buffs");

    /// <param name="handled">A component has taken the hit.</param>
    internal void AIUnderAttack(bool handled) => throw new NotImplementedException("H effects, buffs");
    internal void AIChangeState(string id) => throw new NotImplementedException("H effects, buffs");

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
        v.Value(nameof(Dissolve), Dissolve);
        BuffDo.Visit(ref v);
    }
}
