namespace Quorvex.Battle;

/// <summary>Releases whoever is linked with a unit.</summary>
public sealed class KSCancelLinkEffect : KSEffect
{
    private KSSummonEffect.SUMMON_POS_TYPE m_PosType => (KSSummonEffect.SUMMON_POS_TYPE)Def.EffectCond1.Int;

    private protected override void DoAplyEffect(KSQuorvexAI target) => target.Companions.UnloadLinkAI(
        m_PosType == KSSummonEffect.SUMMON_POS_TYPE.POS_NONE ? null : KSSummonEffect.PointOf(skill, m_PosType));
}
