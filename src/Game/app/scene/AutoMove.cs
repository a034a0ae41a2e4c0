namespace Quorvex.Game;

/// <summary>Lets an object bob around the place that it had when it was shown.</summary>
public sealed class AutoMove : FixedAnimation
{
    /// <summary>How far it goes along each axis.</summary>
    [Slot] private Vector3 m_MoveFactor;

    /// <summary>Seconds of a cycle along each axis; 0 rests.</summary>
    [Slot] private Vector3 m_MoveTime;
    [Slot(Optional = true)] private Curve? m_XCurve, m_YCurve, m_ZCurve;

    private Vector3 m_LocalPosition;

    protected override void OnActivated() => m_LocalPosition = Node.LocalPosition;

    protected override void Move() => Node.LocalPosition = m_LocalPosition + m_MoveFactor * new Vector3(
        At(m_XCurve, m_MoveTime.X), At(m_YCurve, m_MoveTime.Y), At(m_ZCurve, m_MoveTime.Z));

    private static float At(Curve? curve, float cycle) => cycle > 0 ? curve?.At((float)(Clock.Now / cycle % 1)) ?? 0 : 0;
}
