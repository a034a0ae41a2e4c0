namespace Quorvex.Game;

/// <summary>The star sign that shines over the town, its stars in the sky, and how long it stays.</summary>
public sealed class UIActivityBanner : Component
{
    [Slot] private Image m_BannerImage;
    [Slot] private UICountdown m_TimerText;
    [Slot] private Image m_BackgroundImage;

    /// <summary>Shows the sign of today; its place closes up when there is none.</summary>
    public void Initial()
    {
        var sign = KSZodiacActivityDataCenter.GetZodiacData();
        m_BackgroundImage.Sprite = string.IsNullOrEmpty(sign.SkyboxPrefab) ? null : KSSpriteManager.GetSprite(sign.SkyboxPrefab);
        m_BackgroundImage.Node.Active = m_BackgroundImage.Sprite is not null;
        Node.Active = !string.IsNullOrEmpty(sign.TimerTexture);
        if (!Node.Active)
            return;
        m_BannerImage.Sprite = KSSpriteManager.GetSprite(sign.TimerTexture);
        m_TimerText.Run(sign.EndDate, Initial, FormatTimer);
    }

    private static string FormatTimer(TimeSpan span) =>
        $"{(span.Days > 0 ? QXLocalization.Get(KSGlobalString.TIME_FORMAT6, span.Days) + " " : "")}{span.Hours}:{span.Minutes:00}:{span.Seconds:00}";
}
