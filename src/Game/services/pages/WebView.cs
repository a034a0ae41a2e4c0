using System.Xml;

namespace Quorvex.Game;

/// <summary>Shows a page of the web server as a part of the game. What it cannot show it offers to the browser.</summary>
public sealed class WebView : Component
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    [Slot] private Node m_Page, m_Loading, m_Failure;
    [Slot] private Label m_TitlePrefab, m_HeadingPrefab, m_TextPrefab, m_ItemPrefab;
    [Slot] private Image m_PicturePrefab;
    [Slot] private Button m_ButtonPrefab;

    private TaskHandle? loading;
    private string address = "";

    public Signal<WebViewMessage> OnMessageReceived { get; } = new();

    /// <param name="url">Without a scheme it lies beside the game's own content.</param>
    public void Load(string url)
    {
        address = AddressOf(url);
        loading?.Stop();
        loading = StartTask(CoLoad());
    }

    internal static string AddressOf(string url) => url.Contains("://", StringComparison.Ordinal) ? url : KSAssetBundleSettings.SourceURL + url;

    public void OpenInBrowser() => Platform.OpenAddress(address);

    private IEnumerator CoLoad()
    {
        (m_Loading.Active, m_Failure.Active, m_Page.Active) = (true, false, false);
        while (m_Page.Children.Count > 0)
            m_Page.Children[^1].Destroy();
        var page = new PageDownload();
        using var request = new HttpRequest("GET", address) { TimeLimit = Patience, Download = page }.Send();
        yield return request;
        m_Loading.Active = false;
        m_Page.Active = request is { Error: null, Status: 200 } && TryShow(page.Content);
        m_Failure.Active = !m_Page.Active;
    }

    private bool TryShow(Stream page)
    {
        try
        {
            page.Position = 0;
            foreach (var block in WebPage.Read(page))
                Add(block);
            return true;
        }
        catch (XmlException error)
        {
            Log.Warning($"a page cannot be shown: {error.Message}");
            return false;
        }
    }

    private void Add(WebBlock block)
    {
        switch (block.Kind)
        {
            case WebBlockKind.Picture:
                if (Assets.Art.Sprite(block.Text) is { } drawing) m_PicturePrefab.Instantiate(m_Page).Sprite = drawing;
                break;
            case WebBlockKind.Button:
                var button = m_ButtonPrefab.Instantiate(m_Page);
                button.Node.GetBelow<Label>()!.Text = block.Text;
                button.Click.Add(() => Follow(block.Link));
                break;
            default:
                var label = (block.Kind switch
                {
                    WebBlockKind.Title => m_TitlePrefab,
                    WebBlockKind.Heading => m_HeadingPrefab,
                    WebBlockKind.Item => m_ItemPrefab,
                    _ => m_TextPrefab,
                }).Instantiate(m_Page);
                label.Text = block.Kind == WebBlockKind.Item ? $"• {block.Text}" : block.Text;
                label.LinkClick.Add(Follow);
                break;
        }
    }

    private void Follow(string link) => OnMessageReceived.Raise(WebViewMessage.Read(link));

    /// <summary>Gives up on whoever sends without end.</summary>
    private sealed class PageDownload() : DownloadHandler(new byte[1 << 14])
    {
        private const int LargestPage = 1 << 20;

        public MemoryStream Content { get; } = new();

        public override bool ReceiveData(byte[] data, int length)
        {
            Content.Write(data, 0, length);
            return Content.Length <= LargestPage;
        }
    }
}
