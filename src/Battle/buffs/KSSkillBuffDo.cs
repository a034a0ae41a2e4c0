namespace Quorvex.Battle;

/// <summary>Gives the unit a skill while it lasts.</summary>
public sealed class KSSkillBuffDo : KSBuffDo
{
    internal override void BuffDo() => throw new NotImplementedException("H effects, buffs");
    internal override void FinalDo() => throw new NotImplementedException("H effects, buffs");
}
