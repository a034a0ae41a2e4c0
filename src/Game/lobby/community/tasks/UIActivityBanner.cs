namespace Quorvex.Game;

/// <summary>The star sign that shines over the town, and how long it stays.</summary>
public sealed class UIActivityBanner : Component
{
    [Slot] private Image m_BannerImage;
    [Slot] private UICountdown m_TimerText;

    /// <summary>Shows the sign of today; its place closes up when there is none.</summary>
    public void Initial()
    {
        var sign = KSZodiacActivityDataCenter.GetZodiacData();
        Node.Active = !string.IsNullOrEmpty(sign.TimerTexture);
        if (!Node.Active)
            return;
        m_BannerImage.Sprite = KSSpriteManager.GetSprite(sign.TimerTexture);
        m_TimerText.Run(sign.EndDate, Initial, FormatTimer);
    }

    /// <summary>On the last day every second counts.</summary>
    internal static string FormatTimer(TimeSpan span) =>
        span.Days > 0 ? KSGameTools.TimeSpan2String(span, single: false) : $"{span.Hours}:{span.Minutes:00}:{span.Seconds:00}";
}
