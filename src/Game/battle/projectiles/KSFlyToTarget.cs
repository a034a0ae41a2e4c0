namespace Quorvex.Game;

/// <summary>Sets off in some direction, and then homes in on its target.</summary>
public sealed class KSFlyToTarget : Component
{
    public enum ORIENT_TYPE { UP, RIGHT, FORWARD, DOWN, LEFT, BACK, MAX }

    [Slot(Optional = true)] private Node? m_Target;
    [Slot] private float m_FlySpeed = 30, m_RotateSpeed = 1;
    [Slot] private bool m_IsOrientDir = true;
    [Slot] private ORIENT_TYPE e_OrientType;
    [Slot] private bool m_IsAutoDestroy = true;
    [Slot] private float m_DestroyMinDistance = 5;

    private Vector3 m_Dir, m_InitialDir, m_LastPosition;
    private float m_CurrentFlySpeed, m_CurrentRoateSpeed;

    public void SetTarget(Node? target) => m_Target = target ?? m_Target;

    public void Fly()
    {
        if (m_Target.Live() is not { } target) return;
        m_CurrentFlySpeed = Rnd.Range(.95f, 1.05f) * m_FlySpeed;
        m_CurrentRoateSpeed = 0;
        var aside = Matrix4x4.CreateRotationZ(float.DegreesToRadians(Rnd.Range(120f, 240f)));
        m_InitialDir = Vector3.Transform(Direction(target.LocalPosition - Node.LocalPosition), aside);
        Enabled = true;
    }

    protected override void OnCreate() => Enabled = false;

    protected override void OnFrame()
    {
        if (m_Target.Live() is not { } target) return;
        var passed = (float)Clock.Delta;
        m_LastPosition = Node.LocalPosition;
        var way = target.LocalPosition - m_LastPosition;
        m_CurrentRoateSpeed = MathF.Min(m_CurrentRoateSpeed + m_RotateSpeed * passed, 1);
        m_Dir = Vector3.Lerp(m_InitialDir, Direction(way), m_CurrentRoateSpeed);
        Node.LocalPosition += m_Dir * (passed * (m_CurrentRoateSpeed >= 1 ? m_CurrentFlySpeed + way.Length() : m_CurrentFlySpeed));
        if (m_IsOrientDir && m_Dir != Vector3.Zero) Orient();
        if (m_IsAutoDestroy && HasArrived(target.LocalPosition)) Node.Destroy();
    }

    private bool HasArrived(Vector3 target)
    {
        var rest = Node.LocalPosition - target;
        return rest.Length() <= m_DestroyMinDistance || Vector3.Dot(Direction(rest), Direction(m_LastPosition - target)) <= 0;
    }

    private void Orient()
    {
        switch (e_OrientType)
        {
            case ORIENT_TYPE.UP: Node.Up = m_Dir; break;
            case ORIENT_TYPE.DOWN: Node.Up = -m_Dir; break;
            case ORIENT_TYPE.RIGHT: Node.Right = m_Dir; break;
            case ORIENT_TYPE.LEFT: Node.Right = -m_Dir; break;
            case ORIENT_TYPE.FORWARD: Node.Forward = m_Dir; break;
            case ORIENT_TYPE.BACK: Node.Forward = -m_Dir; break;
        }
    }

    private static Vector3 Direction(Vector3 way) => way == Vector3.Zero ? way : Vector3.Normalize(way);
}
