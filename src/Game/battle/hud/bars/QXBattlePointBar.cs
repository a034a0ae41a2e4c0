using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Follows a unit on the screen and shows its health, shield or fusion points.</summary>
public sealed class QXBattlePointBar : Component
{
    public enum Mode { Ratio, Value, Attribute }

    private const double BeatTime = 0.15;

    [Slot] private UiNode m_Content;
    [Slot] private Image m_FillImage;
    [Slot(Optional = true)] private Label? m_PointLabel;

    /// <summary>Holds all that tells the points, and what tells the level.</summary>
    [Slot(Optional = true)] private UiNode? m_PointRoot;
    [Slot(Optional = true)] private UiNode? m_LVRoot;
    [Slot(Optional = true)] private Label? m_LVLabel;

    private Node? m_Target;
    private UiNode? m_Parent;
    private Vector2 m_OffsetPos;
    private KSIntAttribute? m_Attribute;
    private float m_RatioValue;
    private Mode m_Mode;
    private bool m_isDirty;
    private int shownPoints = -1;
    private Vector3 m_LVRootInitPos;
    private Color m_OriginColor;
    private TaskHandle? m_CoBeatEffect;

    /// <summary>Where it stands as long as no other bar is in the way.</summary>
    public Vector2 Place { get; private set; }

    /// <summary>So far it gives way upwards.</summary>
    public float Lift { get; set; }

    public Vector2 Size => m_PointRoot?.Size ?? default;

    public int CurrentValue { get; private set; }
    public int MaxmelValue { get; private set; }

    /// <summary>Follows an attribute of a unit.</summary>
    public void Initial(Node iTarget, KSIntAttribute iValue, int iLevel, Vector2 offsetPos = default)
    {
        m_Attribute = iValue;
        m_LVLabel?.Text = Numbers.Text(iLevel);
        Begin(Mode.Attribute, iTarget, offsetPos);
    }

    /// <param name="value">From 0 to 1.</param>
    public void Initial(Node iTarget, float value, Vector2 offsetPos = default)
    {
        m_RatioValue = value;
        Begin(Mode.Ratio, iTarget, offsetPos);
    }

    public void Initial(Node iTarget, int current, int maxmel, Vector2 offsetPos = default)
    {
        (CurrentValue, MaxmelValue) = (current, maxmel);
        Begin(Mode.Value, iTarget, offsetPos);
    }

    /// <summary>Shows the attribute of another unit, which takes the damage for this one.</summary>
    public void ChangeTarget(KSIntAttribute iValue) => m_Attribute = iValue;

    public void ChangeValue(float value)
    {
        m_isDirty |= m_RatioValue != value;
        m_RatioValue = value;
    }

    public void ChangeValue(int current, int maxmel)
    {
        m_isDirty |= (CurrentValue, MaxmelValue) != (current, maxmel);
        (CurrentValue, MaxmelValue) = (current, maxmel);
    }

    public void SetPointLabelActive(bool active) => m_PointLabel?.Node.Active = active;

    /// <summary>A level alone stands in the middle.</summary>
    public void SetShowType(bool showLV, bool showPoint)
    {
        m_Content.Get<Image>()?.Enabled = showPoint;
        if (m_LVRoot is not null)
        {
            m_LVRoot.Active = showLV;
            m_LVRoot.Position = showPoint ? m_LVRootInitPos : default;
        }
        m_PointRoot?.Active = showPoint;
    }

    /// <summary>Lets the bar flash.</summary>
    public void PerformBeat()
    {
        if (!IsActive)
            return;
        m_CoBeatEffect?.Stop();
        m_CoBeatEffect = StartTask(Beat());
    }

    public void Refresh()
    {
        if (m_Target is { IsDestroyed: false } target && m_Parent is not null
            && ScreenPoint.TryFind(target.WorldPosition, m_Parent, out var point))
        {
            Place = point + m_OffsetPos;
            m_Content.Position = new(Place.X, Place.Y + Lift, 0);
        }
        if (m_Mode == Mode.Attribute && m_Attribute is { } points)
            Show(Part(points.m_Current, points.m_Maxmal), points.m_Current);
        if (!m_isDirty)
            return;
        m_isDirty = false;
        if (m_Mode == Mode.Value)
            Show(Part(CurrentValue, MaxmelValue), CurrentValue);
        else if (m_Mode == Mode.Ratio)
            Show(m_RatioValue, (int)MathF.Round(m_RatioValue * 100), "%");
    }

    protected override void OnCreate()
    {
        Node.Active = false;
        m_LVRootInitPos = m_LVRoot?.Position ?? default;
        m_OriginColor = m_FillImage.Color;
    }

    protected override void OnActivated() => Refresh();

    protected override void OnLateFrame() => Refresh();

    private static float Part(int current, int all) => all > 0 ? (float)current / all : 0;

    private void Begin(Mode mode, Node target, Vector2 offset)
    {
        (m_Mode, m_Target, m_OffsetPos, m_Parent, m_isDirty, shownPoints) = (mode, target, offset, Node.Parent as UiNode, true, -1);
        Node.Active = true;
    }

    private void Show(float part, int points, string unit = "")
    {
        m_FillImage.Fill = part;
        if (m_PointLabel is null || shownPoints == points)
            return;
        shownPoints = points;
        m_PointLabel.Text = Numbers.Text(points) + unit;
    }

    private IEnumerator Beat()
    {
        for (float value = 1, speed = 0; value > 0.01f;)
        {
            value = Motion.SmoothDamp(value, 0, ref speed, BeatTime, Clock.Delta);
            m_FillImage.Color = Color.Lerp(m_OriginColor, Color.White, value);
            yield return null;
        }
        m_FillImage.Color = m_OriginColor;
    }
}
