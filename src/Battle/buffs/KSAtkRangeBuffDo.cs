namespace Quorvex.Battle;

/// <summary>Changes the attack range.</summary>
public sealed class KSAtkRangeBuffDo : KSFInt32BuffDo
{
    internal override void Initial(KSQXBuff buff) => throw new NotImplementedException("H effects, buffs");
}
