using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// What is seen of a projectile. It leaves the weapon and ends in the target's middle, while the battle's own flies from
/// foot to foot; both take the same time.
/// </summary>
public sealed class ProjectileView : Component
{
    private const float LaunchSlope = .7853982f, EmitterLife = 1;

    [Slot(Optional = true)] private ParticleProjectile? m_ProjectileEmitter;
    [Slot(Optional = true)] private KSBeam? m_Beam;
    [Slot(Optional = true)] private Node? m_ProjectileModel;

    /// <summary>An effect that leads from start to end by itself, such as an arrow with its trail.</summary>
    [Slot(Optional = true)] private Particles? m_Streak;

    private KSProjectile projectile = null!;
    private KSIPlayEffectAgent[] m_Agents = [];
    private Vector3 m_LastHitPos;
    private float m_fSpeed, m_AccTime;
    private bool hasArrived;

    public Vector3 m_ProjectileModelStartPos { get; private set; }
    public Vector3 m_ProjectileModelCurPos { get; private set; }

    /// <summary>The unit that it flies to, as long as that is there.</summary>
    public UnitView? Target => projectile.m_HasTarget ? UnitView.Of(projectile.m_Target) : null;

    public Vector3 TargetPosition => projectile.m_TargetPos.ToVector3();

    public void Launch(KSProjectile iProjectile)
    {
        projectile = iProjectile;
        projectile.Tag = this;
        m_fSpeed = projectile.Def.Speed.ToFloat();
        m_Agents = [.. Node.GetAllBelow<KSIPlayEffectAgent>()];
        InitProjectilePresent(UnitView.Of(projectile.StartAI)?.ProjectPoint.WorldPosition ?? StartOfSpell());
        foreach (var agent in m_Agents)
            agent.CheckAndPlay(Cue.FIRST_DO, this, TargetPosition);
    }

    /// <summary>It flies back.</summary>
    public void TurnBack() => InitProjectilePresent(m_ProjectileModelCurPos);

    public void Arrive()
    {
        hasArrived = true;
        foreach (var agent in m_Agents)
        {
            agent.Stop(this);
            agent.CheckAndPlay(Cue.FINAL_DO, this, TargetPosition);
        }
    }

    /// <summary>Takes it out of the picture; its particles may fade.</summary>
    public void End()
    {
        if (m_ProjectileEmitter.Live() is { } emitter)
        {
            emitter.Node.SetParent(Node.Parent, keepWorld: true);
            emitter.Node.DestroyAfter(EmitterLife);
        }
        Node.Destroy();
    }

    /// <param name="seconds">Of the battle's time.</param>
    public void Move(float seconds)
    {
        var end = EndPoint();
        if (projectile.Def.ShowType == KSProjectile.PROJECTILE_PRESENT.PROJECT) FlyArc(end, seconds);
        else FlyLine(end, seconds);
        Node.LocalPosition = m_ProjectileModelCurPos;
        if (m_Streak is not null) (m_Streak.Node.WorldPosition, m_Streak.Target) = (m_ProjectileModelStartPos, end);
        m_Beam?.ShootBeamInDir(m_ProjectileModelStartPos, end);
        if (hasArrived && m_ProjectileModel is not null) m_ProjectileModel.Active = false;
    }

    /// <summary>
    /// What follows the first one of a spell starts nowhere. It is seen to come from the same place, as much faster as its way
    /// is longer.
    /// </summary>
    private Vector3 StartOfSpell()
    {
        var start = projectile.Sim.Content.Stage.MagicStarts[projectile.Skill.ownerSide].ToVector3();
        var way = Vector3.Distance(projectile.m_StartPos.ToVector3(), TargetPosition);
        if (way > 0) m_fSpeed *= Vector3.Distance(start, TargetPosition) / way;
        return start;
    }

    private void InitProjectilePresent(Vector3 start)
    {
        m_ProjectileModelStartPos = m_ProjectileModelCurPos = start;
        m_AccTime = 0;
        var end = EndPoint();
        Node.LocalPosition = start;
        if (end != start) Node.LookAt(end);
        m_Streak?.Play(end, Vector3.Distance(projectile.Position.ToVector3(), TargetPosition) / MathF.Max(.1f, m_fSpeed));
        if (m_ProjectileEmitter is not null && projectile.Skill.Def.ScopeCond3 is { } radius && radius.Text.Length > 0)
            m_ProjectileEmitter.OneShot(start, end, radius.Fixed.ToFloat(), m_fSpeed);
    }

    private Vector3 EndPoint()
    {
        if (!projectile.m_HasTarget) return TargetPosition;
        if (Target is { } target) m_LastHitPos = target.HitPoint.WorldPosition;
        return m_LastHitPos;
    }

    private void FlyLine(Vector3 end, float seconds)
    {
        var way = end - m_ProjectileModelCurPos;
        var step = m_fSpeed * seconds;
        if (way.Length() <= step) m_ProjectileModelCurPos = end;
        else
        {
            m_ProjectileModelCurPos += Vector3.Normalize(way) * step;
            Node.LookAt(end);
        }
    }

    // Up at first, and down by a pull that brings it to the end's height when the way over ground is done.
    private void FlyArc(Vector3 end, float seconds)
    {
        m_AccTime += seconds;
        var way = end - m_ProjectileModelStartPos;
        var ground = way with { Y = 0 };
        var duration = ground.Length() / MathF.Max(.1f, m_fSpeed);
        if (m_AccTime >= duration)
        {
            m_ProjectileModelCurPos = end;
            return;
        }
        var rise = LaunchSlope * m_fSpeed;
        var pull = 2 * (way.Y - rise * duration) / (duration * duration);
        var next = m_ProjectileModelStartPos + ground * (m_AccTime / duration);
        next.Y += rise * m_AccTime + pull * m_AccTime * m_AccTime / 2;
        if (next != m_ProjectileModelCurPos) Node.Forward = Vector3.Normalize(next - m_ProjectileModelCurPos);
        m_ProjectileModelCurPos = next;
    }
}
