using System.Collections;

namespace Quorvex.Game;

/// <summary>Covers the switch from one module to another.</summary>
public sealed class UILoading : Component
{
    private const double FadeTime = 0.1;

    [Slot] private Group m_Group;
    [Slot] private Image m_LogoImage;
    [Slot] private Label m_ServerInfoText;

    private TaskHandle? m_Anim;

    /// <summary>Nothing behind it is seen any more.</summary>
    public bool IsCovering => Node.Active && m_Group.Alpha > 0.95f;

    public bool Show
    {
        get => Node.Active && m_Group.Blocks;
        set
        {
            m_Anim?.Stop();
            m_Group.Blocks = value;
            if (value)
                Node.Active = true;
            else if (!Node.Active)
                return;
            m_Anim = StartTask(Fade(value));
            if (value)
                RefreshTip();
        }
    }

    public void RefreshTip() => Node.Get<UIGameTip>()?.Refresh();

    public void ClearTip() => Node.Get<UIGameTip>()?.Clear();

    /// <summary>Fills in what differs between builds.</summary>
    public void InitContent()
    {
        var suffix = QXModuleManager.Settings.VersionSuffix;
        m_ServerInfoText.Text = suffix.Length > 0 ? $"Ver: {Platform.Version} ({suffix})" : $"Ver: {Platform.Version}";
        m_LogoImage.Sprite = ResourceBundle.Load<Sprite>("Logo_vossly");
        m_LogoImage.Node.Active = m_LogoImage.Sprite is not null;
    }

    private IEnumerator Fade(bool isShown)
    {
        yield return QXAnimator.TweenAlpha(m_Group, isShown ? 1 : 0, FadeTime);
        if (!isShown)
            Node.Active = false;
    }
}
