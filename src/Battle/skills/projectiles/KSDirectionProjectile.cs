namespace Quorvex.Battle;

/// <summary>Flies a fixed way in the aimed direction and acts on every enemy that it passes, once.</summary>
public class KSDirectionProjectile : KSProjectile
{
    private readonly List<KSQuorvexAI> m_TriggeredList = [];

    internal KSDirectionProjectile(ProjectileDef def, KSSkill skill) : base(def, skill) { }

    internal override void Initial(FVector3 from, FVector3 to, KSQuorvexAI? target) =>
        base.Initial(from, from + (to - from).Normalized * Def.Para1, null);

    internal override void Do()
    {
        var isThere = Advance();
        DoTrigger();
        if (isThere) End();
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Values(nameof(m_TriggeredList), m_TriggeredList);
    }

    private protected void DoTrigger()
    {
        using var found = Sim.Pools.Units.Rent();
        Skill.scope.SearchTarget(found, KSSkillScope.TARGET_SIDE_TYPE.OPPONENT, Position, Def.HitRadius);
        for (var i = 0; i < found.Count; i++)
        {
            if (m_TriggeredList.Contains(found[i])) continue;
            m_TriggeredList.Add(found[i]);
            Skill.DoEffect(found[i]);
        }
    }

    private protected void End()
    {
        Skill.CastTriggerSkill();
        Sim.View.ProjectileArrived(this);
        Expired = true;
    }
}
