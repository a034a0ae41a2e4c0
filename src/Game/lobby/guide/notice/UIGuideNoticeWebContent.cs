namespace Quorvex.Game;

/// <summary>A notice that is a page of the web server.</summary>
public sealed class UIGuideNoticeWebContent : UIGuideNoticeContent
{
    /// <summary>The field of <see cref="AutoGen.GameConfig"/> with the address, in which {0} stands for the language.</summary>
    [Slot] private string m_UrlKey = "";
    [Slot] private WebView m_View;

    public override void OnShowComplete(UIGuideNoticeWindow window)
    {
        QXWebViewMessageHandler.Register(m_View, window.Close);
        m_View.Load(ParseURL());
    }

    private string ParseURL() => Text.Format(KSGameConfigDataCenter.GConfig.getAttribute(m_UrlKey).ToString(), QXLocalization.Instance.Locale);
}
