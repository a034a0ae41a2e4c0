namespace Quorvex.Battle;

/// <summary>Casts up to three skills, each with a chance.</summary>
public sealed class KSTriggerSkillEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
