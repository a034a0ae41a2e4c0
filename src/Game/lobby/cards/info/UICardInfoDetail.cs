namespace Quorvex.Game;

/// <summary>One figure of a card, and for what it brings along a way down to that.</summary>
public sealed class UICardInfoDetail : Component
{
    private const float ScrollTime = 0.15f;

    [Slot] private Image m_Icon;
    [Slot] private Label m_CaptionText, m_Text;
    [Slot] private Button m_LinkButton;

    private UiNode? m_LinkedTransform;

    /// <summary>What the row tells about; none leaves it without a button.</summary>
    public UiNode? linkedTransform
    {
        set
        {
            m_LinkedTransform = value;
            m_LinkButton.Node.Active = value is not null;
        }
    }

    public void Assign(QXCard.Info row, string text)
    {
        (m_Icon.Sprite, m_CaptionText.Text, m_Text.Text) = (row.icon, QXCard.Attribute2Caption(row), text);
        linkedTransform = null;
    }

    protected override void OnCreate() => m_LinkButton.Click.Add(OnClick_LinkButton);

    private void OnClick_LinkButton()
    {
        if (m_LinkedTransform is { } target)
            Node.GetAbove<ScrollView>()?.Show(target, smoothTime: ScrollTime);
    }
}
