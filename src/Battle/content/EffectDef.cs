/*
 * Holds an effect record in the types that rules work with, converted once when it is made. What
 * the parameters mean depends on EffectType, so they stay TextValue here; NumberFields and
 * KnownValues check them by that type.
 */
namespace Quorvex.Battle;

public sealed class EffectDef(AutoGen.Effect record)
{
    /// <summary>For the view; rules read the fields below.</summary>
    public AutoGen.Effect Record { get; } = record;

    public int ID { get; } = record.SerialNumber;
    /// <summary>
    /// The cast accepts any number. One without a name matches no case in NumberFields or
    /// KnownValues, so its parameters go unchecked there.
    /// </summary>
    public KSEffect.EFFECT_TYPE EffectType { get; } = (KSEffect.EFFECT_TYPE)record.EffectType;
    public TextValue EffectCond1 { get; } = record.EffectCond1;
    public TextValue EffectCond2 { get; } = record.EffectCond2;
    public TextValue EffectCond3 { get; } = record.EffectCond3;
    public TextValue EffectCond4 { get; } = record.EffectCond4;
    public TextValue EffectCond5 { get; } = record.EffectCond5;
    public TextValue EffectCond6 { get; } = record.EffectCond6;
    public TextValue EffectCond7 { get; } = record.EffectCond7;

    /// <summary>The parameters as a list of skills, where they are one.</summary>
    public IReadOnlyList<int> SkillIDs { get; } = Numbers(
        record.EffectCond1, record.EffectCond2, record.EffectCond3, record.EffectCond4, record.EffectCond5, record.EffectCond6,
        record.EffectCond7);

    public FInt32 LevelValue1 { get; } = new(record.LevelValue1);
    public FInt32 LevelValue2 { get; } = new(record.LevelValue2);
    public FInt32 TowerDamageMultiplier { get; } = new(record.TowerDamageMultiplier);

    public override string ToString() => Record.ID.ToString();

    /// <summary>
    /// Drops zeros and keeps order and repeats: "12", "0", "7", "12" give 12, 7, 12. A place in the
    /// list therefore does not tell which parameter it came from.
    /// </summary>
    private static int[] Numbers(params string[] texts) => [.. texts.Select(text => new TextValue(text).Int).Where(id => id != 0)];
}
