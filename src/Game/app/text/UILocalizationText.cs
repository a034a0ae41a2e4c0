namespace Quorvex.Game;

/// <summary>Fills the label on its node from a text's number. Templates add it with <c>textid</c>.</summary>
public class UILocalizationText : Component
{
    [Slot] private int m_StringID;

    public int StringID
    {
        get => m_StringID;
        set
        {
            if (m_StringID == value)
                return;
            m_StringID = value;
            Refresh();
        }
    }

    public void SetText(string text)
    {
        if (Node.Get<Label>() is { } label)
            label.Text = text;
    }

    /// <summary>At once, so that popups measure themselves with their texts.</summary>
    protected override void OnCreate() => Refresh();

    protected virtual void Refresh() => SetText(QXLocalization.Get(m_StringID));
}
