namespace Quorvex.Battle;

/// <summary>Flies out and comes back, hitting both ways.</summary>
public sealed class KSBoomerangProjectile : KSDirectionProjectile
{
    internal KSBoomerangProjectile(ProjectileDef def, KSSkill skill) : base(def, skill) { }

    internal override void Initial(FVector3 from, FVector3 to, KSQuorvexAI? target) => throw new NotImplementedException("G skills");
    internal override void Do() => throw new NotImplementedException("G skills");
}
