namespace Quorvex.Game;

/// <summary>A page of the web server in a window of its own.</summary>
[Window("WEBNEWS_WINDOW")]
public sealed class WebViewWindow : UIGenericWindow
{
    [Slot] private WebView m_View;

    public void Show(string url)
    {
        Show();
        m_View.Load(url);
    }

    protected override void OnCreate() => QXWebViewMessageHandler.Register(m_View, Close);
}
