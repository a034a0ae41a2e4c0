namespace Quorvex.Battle;

/// <summary>Changes the speed.</summary>
public sealed class KSMoveSpeedBuffDo : KSFInt32BuffDo
{
    internal override void Initial(KSQXBuff buff) => throw new NotImplementedException("H effects, buffs");
}
