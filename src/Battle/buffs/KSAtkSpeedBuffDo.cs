namespace Quorvex.Battle;

/// <summary>Changes the attack interval.</summary>
public sealed class KSAtkSpeedBuffDo : KSFInt32BuffDo
{
    internal override void Initial(KSQXBuff buff) => throw new NotImplementedException("H effects, buffs");
}
