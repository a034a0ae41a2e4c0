namespace Quorvex.Battle;

/// <summary>Summons units.</summary>
public sealed class KSSummonEffect : KSEffect
{
    /// <summary>Where units come, and where released links are put down.</summary>
    public enum SUMMON_POS_TYPE { POS_ORIGIN, POS_BOSS, POS_SYMMETRY_AXIS, POS_TARGET_POS, POS_NONE, POS_SCOPE_ORIGIN }

    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
