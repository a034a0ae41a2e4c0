namespace Quorvex.Battle;

/// <summary>The component that does a buff's work.</summary>
public abstract class KSBuffDo
{
    public enum VALUE_OR_PERCENT { VALUE, PERCENT }

    /// <summary>How a value grows: with the card's level, or in whole steps from one value to another.</summary>
    private protected enum GROWTH { NONE, BY_LEVEL, BY_RATIO, UNKNOWN }

    /// <summary>Percentages count in hundredths.</summary>
    private protected const float PercentUnit = 10000;

    public KSQXBuff buffContainer { get; private set; } = null!;
    public VALUE_OR_PERCENT valuePercent => Def.BuffCond2.Text == "1" ? VALUE_OR_PERCENT.PERCENT : VALUE_OR_PERCENT.VALUE;
    protected BuffDef Def => buffContainer.Def;
    protected KSQuorvexAI Owner => buffContainer.ownerAI;
    protected BattleSim Sim => Owner.Sim;

    private protected GROWTH Growth => (Def.BuffCond1.Text, Def.BuffCond2.Text) switch
    {
        ("0", _) => GROWTH.NONE,
        ("1", "2") => GROWTH.BY_LEVEL,
        ("1", _) => GROWTH.BY_RATIO,
        _ => GROWTH.UNKNOWN,
    };

    private protected FInt32 LevelValue =>
        (FInt32)Def.BuffCond3.Int * FInt32.Pow(FInt32.One + Def.BuffCond4.Fixed, buffContainer.cardLevel - 1);

    internal static KSBuffDo Create(KSQXBuff.BUFF_EFFECT effect) => effect switch
    {
        KSQXBuff.BUFF_EFFECT.ATK => new KSAtkBuffDo(),
        KSQXBuff.BUFF_EFFECT.ATK_BLOOD => new KSAtkBloodBuffDo(),
        KSQXBuff.BUFF_EFFECT.MOVE_SPEED => new KSMoveSpeedBuffDo(),
        KSQXBuff.BUFF_EFFECT.ATK_SPEED => new KSAtkSpeedBuffDo(),
        KSQXBuff.BUFF_EFFECT.ATK_RANGE => new KSAtkRangeBuffDo(),
        KSQXBuff.BUFF_EFFECT.SHIELD => new KSShieldBuffDo(),
        KSQXBuff.BUFF_EFFECT.MAX_HP => new KSHPBuffDo(),
        KSQXBuff.BUFF_EFFECT.RECOVERY => new KSRecoveryBuffDo(),
        KSQXBuff.BUFF_EFFECT.IMMUNITY => new KSImmunityBuffDo(),
        KSQXBuff.BUFF_EFFECT.INVISIBLE => new KSInvisibleBuffDo(),
        KSQXBuff.BUFF_EFFECT.NEAR_TO_FAR => new KSNearToFarBuffDo(),
        KSQXBuff.BUFF_EFFECT.BUFF_SKILL => new KSSkillBuffDo(),
        KSQXBuff.BUFF_EFFECT.WEIGHT => new KSWeightBuffDo(),
        KSQXBuff.BUFF_EFFECT.FROZEN => new KSForzenBuffDo(),
        KSQXBuff.BUFF_EFFECT.FEAR => new KSFearBuffDo(),
        _ => new KSIDBuffDo(),
    };

    /// <summary>The value rule: what a value becomes by the percent and delta that all components of a kind gave.</summary>
    public static int CalculateFinalValue(int source, FInt32 percent, FInt32 delta) =>
        percent == 0 && delta == 0 ? source : (int)Modified(source, percent, delta);

    public static FInt32 CalculateFinalValue(FInt32 source, FInt32 percent, FInt32 delta) =>
        percent == 0 && delta == 0 ? source : new(Modified(source.ToFloat(), percent, delta));

    /// <summary>Reads the parameters.</summary>
    internal virtual void Initial(KSQXBuff buff) => buffContainer = buff;

    /// <summary>The buff begins, or its interval has passed.</summary>
    internal virtual void BuffDo() { }
    internal virtual void FinalDo() { }
    internal virtual void Reset() { }
    internal virtual void Accumulate(KSBuffDo other) { }

    /// <summary>Takes part in a question about its unit: changes the value, or adds to percent and delta.</summary>
    internal virtual int BuffExe(int source, ref FInt32 percent, ref FInt32 delta) => source;
    internal virtual FInt32 BuffExe(FInt32 source, ref FInt32 percent, ref FInt32 delta) => source;

    /// <summary>Whether it reports hits itself.</summary>
    internal virtual bool BuffDoProcessUnderAttack => false;

    /// <summary>Hands over what the component remembers.</summary>
    internal virtual void Visit<V>(ref V v) where V : struct, IStateVisitor { }

    /// <summary>The way that the level ratio has come along a difference, rounded to a whole number.</summary>
    private protected int RatioSteps(FInt32 difference) => (difference * buffContainer.cardLevelRatio + FInt32.Half).ToInt();

    // Each step is rounded to single precision, so that all clients agree.
    private static float Modified(float source, FInt32 percent, FInt32 delta)
    {
        var share = (float)(percent.ToFloat() / PercentUnit);
        return (float)(delta.ToFloat() + (float)(source + (float)(source * share)));
    }
}
