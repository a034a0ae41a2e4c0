namespace Quorvex.Game;

/// <summary>Throws a handful of particles that all arrive about when the projectile does.</summary>
public sealed class ParticleProjectile : Component
{
    private const float ShortestFlight = .05f;

    [Slot] private Particles m_PS;
    [Slot] private float m_BeginShapeScale, m_EndShapeScale;
    [Slot] private int m_MinCount, m_MaxCount;
    [Slot] private float m_RandomTimeDelayRange;

    public void OneShot(Vector3 fromPoint, Vector3 destPoint, float radius, float moveSpeed)
    {
        var force = m_PS.IsForceLocal ? Vector3.TransformNormal(m_PS.Force, m_PS.Node.ToWorld) : m_PS.Force;
        for (var count = Rnd.Range(m_MinCount, m_MaxCount + 1); count > 0; count--)
        {
            var r = Rnd.InDisc(radius);
            var start = fromPoint + new Vector3(r.X, -r.Y, 0) * m_BeginShapeScale;
            var end = destPoint + new Vector3(r.X, 0, r.Y) * m_EndShapeScale;
            var t = MathF.Max(ShortestFlight, Vector3.Distance(start, end) / moveSpeed + Rnd.Range(0f, 1f) * m_RandomTimeDelayRange);
            m_PS.Emit(start, (end - start) / t - force * (t * .5f), t);
        }
    }
}
