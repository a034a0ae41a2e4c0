namespace Quorvex.Battle;

/// <summary>Takes skills from units.</summary>
public sealed class KSRemoveSkillEffect : KSCreateSkillEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
