namespace Quorvex.Battle;

/// <summary>Takes damage in the unit's place.</summary>
public sealed class KSShieldBuffDo : KSIntBuffDo
{
    public int maxShieldPoint { get; private set; }
    public int curShieldPoint { get; private set; }

    internal override void Initial(KSQXBuff buff) => throw new NotImplementedException("H effects, buffs");
}
