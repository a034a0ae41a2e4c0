namespace Quorvex.Game;

/// <summary>Fills the label on its node from a text's number. Templates add it with <c>textid</c>.</summary>
public class UILocalizationText : Component
{
    [Slot] private int m_StringID;

    private string locale = "";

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

    public void SetText(string text) => Node.Get<Label>()?.Text = text;

    /// <summary>At once, so that popups measure themselves with their texts.</summary>
    protected override void OnPrepare() => Refresh();

    /// <summary>The loading screen outlives a change of the language.</summary>
    protected override void OnActivated()
    {
        if (locale != QXLocalization.Instance.Locale)
            Refresh();
    }

    protected virtual void Refresh()
    {
        locale = QXLocalization.Instance.Locale;
        SetText(QXLocalization.Get(m_StringID));
    }
}
