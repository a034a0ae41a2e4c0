namespace Quorvex.Battle;

/// <summary>Changes the cool-down of race cards.</summary>
public sealed class KSRaceSkillCDEffect : KSEffect
{
    internal override void DoEffect() => throw new NotImplementedException("C hands");
    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
