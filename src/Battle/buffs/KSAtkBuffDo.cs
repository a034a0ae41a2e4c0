namespace Quorvex.Battle;

/// <summary>Changes the attack.</summary>
public sealed class KSAtkBuffDo : KSIntBuffDo
{
    internal override void Initial(KSQXBuff buff) => throw new NotImplementedException("H effects, buffs");
}
