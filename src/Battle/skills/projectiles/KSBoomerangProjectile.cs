namespace Quorvex.Battle;

/// <summary>Flies out and back to where it started, and hits each enemy once on the whole way.</summary>
public sealed class KSBoomerangProjectile : KSDirectionProjectile
{
    private bool m_IsReturnBack;

    internal KSBoomerangProjectile(ProjectileDef def, KSSkill skill) : base(def, skill) { }

    internal override void Do()
    {
        var isThere = Advance();
        var isBack = isThere && m_IsReturnBack;
        if (isThere && !isBack)
        {
            m_IsReturnBack = true;
            (m_StartPos, m_TargetPos) = (m_TargetPos, m_StartPos);
            Sim.View.ProjectileTurned(this);
        }
        DoTrigger();
        if (isBack) End();
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(m_IsReturnBack), m_IsReturnBack);
    }
}
