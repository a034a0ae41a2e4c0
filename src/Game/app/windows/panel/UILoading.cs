namespace Quorvex.Game;

/// <summary>Covers the switch from one module to another.</summary>
public sealed class UILoading : UIFadingFrame
{
    private const double FadeTime = 0.1;

    [Slot] private Image m_LogoImage;
    [Slot] private Label m_ServerInfoText;

    public bool Show { set => isShown = value; }

    /// <summary>Nothing behind it is seen any more.</summary>
    public bool IsCovering => Node.Active && m_CanvasGroup.Alpha > 0.95f;

    public void RefreshTip() => Node.Get<UIGameTip>()?.Refresh();

    /// <summary>Fills in what differs between builds.</summary>
    public void InitContent()
    {
        var suffix = QXModuleManager.Settings.VersionSuffix;
        m_ServerInfoText.Text = suffix.Length > 0 ? $"Ver: {Platform.Version} ({suffix})" : $"Ver: {Platform.Version}";
        m_LogoImage.Sprite = ResourceBundle.Load<Sprite>("Logo_vossly");
        m_LogoImage.Node.Active = m_LogoImage.Sprite is not null;
    }

    protected override IEnumerator OnFade(bool isOpen)
    {
        if (isOpen && m_CanvasGroup.Alpha == 0)
            RefreshTip();
        // Whatever comes next waits until it covers all.
        return QXAnimator.TweenNumberUnscaled(m_CanvasGroup.Alpha, isOpen ? 1 : 0, FadeTime, Ease.Smooth, alpha => m_CanvasGroup.Alpha = alpha);
    }
}
