namespace Quorvex.Battle;

/// <summary>Flies on in one direction and hits everybody on its way once.</summary>
public class KSDirectionProjectile : KSProjectile
{
    internal KSDirectionProjectile(ProjectileDef def, KSSkill skill) : base(def, skill) { }

    internal override void Initial(FVector3 from, FVector3 to, KSQuorvexAI? target) => throw new NotImplementedException("G skills");
    internal override void Do() => throw new NotImplementedException("G skills");
}
