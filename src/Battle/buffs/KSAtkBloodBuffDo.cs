namespace Quorvex.Battle;

/// <summary>Heals by the damage dealt.</summary>
public sealed class KSAtkBloodBuffDo : KSIntBuffDo
{
    internal override void Initial(KSQXBuff buff) => throw new NotImplementedException("H effects, buffs");
}
