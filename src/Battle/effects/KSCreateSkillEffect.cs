namespace Quorvex.Battle;

/// <summary>Gives units skills.</summary>
public class KSCreateSkillEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
