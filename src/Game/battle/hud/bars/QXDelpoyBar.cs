using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Runs down over a unit until it wakes.</summary>
public sealed class QXDelpoyBar : Component
{
    [Slot] private UiNode m_Content;
    [Slot] private Image m_FillImage;

    private Node? m_Target;
    private KSQuorvexAI? m_TargetAI;
    private FInt32 m_DelpoyTime;
    private Vector2 m_OffsetPos;

    /// <summary>Where it stands as long as no other bar is in the way.</summary>
    public Vector2 Place { get; private set; }

    /// <summary>So far it gives way upwards.</summary>
    public float Lift { get; set; }

    public Vector2 Size => m_Content.Size;

    /// <param name="iTarget">The point to follow.</param>
    /// <param name="targetAI">The unit whose deploy time it shows; without any left it stays hidden.</param>
    /// <param name="offsetPos">Added on the screen.</param>
    public void Initial(Node iTarget, KSQuorvexAI targetAI, Vector2 offsetPos = default)
    {
        (m_Target, m_TargetAI, m_DelpoyTime) = (iTarget, targetAI, targetAI.DeployTime);
        m_OffsetPos += offsetPos;
        Node.Active = m_DelpoyTime > 0;
        OnLateFrame();
    }

    protected override void OnCreate() => m_OffsetPos = new(m_Content.Position.X, m_Content.Position.Y);

    protected override void OnLateFrame()
    {
        if (m_Target is not { IsDestroyed: false } target || m_TargetAI is null || m_DelpoyTime <= 0)
            return;
        if (Node.Parent is UiNode parent && ScreenPoint.TryFind(target.WorldPosition, parent, out var point))
        {
            Place = point + m_OffsetPos;
            m_Content.Position = new(Place.X, Place.Y + Lift, 0);
        }
        m_FillImage.Fill = Math.Clamp((m_TargetAI.DeployTime / m_DelpoyTime).ToFloat(), 0, 1);
    }
}
