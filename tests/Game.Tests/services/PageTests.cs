using System.Net;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>Pages of the web server, good ones and bad ones.</summary>
public sealed class PageTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Engine engine;

    public PageTests()
    {
        Assets.Use(typeof(QXModuleManager).Assembly);
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        Gallery.Show();
        KSAssetBundleSettings.LocalURL = "http://127.0.0.1:1/";
        HttpRequest.Use(new WebServer());
        Platform.Desktop = new();
    }

    public void Dispose()
    {
        KSAssetBundleSettings.LocalURL = "";
        HttpRequest.Use(new SocketsHttpHandler { UseCookies = false });
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        engine.Dispose();
        CoreObjectProxyManager.Instance.unload();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_link_of_the_game_closes_the_page_before_it_runs_and_others_go_to_the_browser()
    {
        var window = Show("pages/season.en_us.html");
        Assert.Contains(window.Node.GetAllBelow<Label>(), label => label.Text == "A new season begins");
        var view = window.Node.GetBelow<WebView>()!;
        view.OnMessageReceived.Raise(WebViewMessage.Read("browser://https://example.org/?link=d://e"));
        Assert.Equal("https://example.org/?link=d://e", Platform.Desktop.Opened?.AbsoluteUri);
        view.OnMessageReceived.Raise(WebViewMessage.Read("https://example.org/a?b=c"));
        Assert.Equal("https://example.org/a?b=c", Platform.Desktop.Opened?.AbsoluteUri);
        view.OnMessageReceived.Raise(WebViewMessage.Read("javascript:alert(1)"));
        Assert.Equal("https://example.org/a?b=c", Platform.Desktop.Opened?.AbsoluteUri);
        Assert.True(window.isShown);

        var seen = new List<string>();
        QXDeepLink.linkBehaviour.onNext += link => seen.Add($"{link.scheme} {link.host} {link.path} {link.args["val"]} {window.isShown}");
        view.OnMessageReceived.Raise(WebViewMessage.Read("OndRelix://deeplink.ingame/lobby?cmd=goto&val=page-shop"));
        Assert.Equal(["ondrelix deeplink.ingame /lobby page-shop False"], seen);
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("damaged")]
    [InlineData("endless")]
    [InlineData("external")]
    public void What_cannot_be_shown_says_so_and_leaves_a_way_out(string page)
    {
        var window = Show(page);
        Assert.Contains(window.Node.GetAllBelow<Label>(), label => label is { IsActive: true, Text: "This page has wandered off" });
        window.Node.GetBelow<WebView>()!.OpenInBrowser();
        Assert.Equal($"http://127.0.0.1:1/{page}", Platform.Desktop.Opened?.AbsoluteUri);
        window.Close();
        Assert.False(window.isShown);
    }

    private WebViewWindow Show(string page)
    {
        var window = UIWindowManager.LoadWindow<WebViewWindow>("WEBNEWS_WINDOW")!;
        window.Show(page);
        for (var tries = 0; tries < 2000 && window.Node.GetAllBelow<Label>().Any(label => label is { IsActive: true, Text: "Loading…" }); tries++)
        {
            engine.Step();
            Thread.Sleep(1);
        }
        engine.Step(1);
        if (Environment.GetEnvironmentVariable("PICTURES") is { } pictures) engine.Picture($"{pictures}/page-{Path.GetFileName(page)}.png");
        return window;
    }

    private sealed class WebServer : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            var path = request.RequestUri!.AbsolutePath[1..];
            HttpContent? content = path switch
            {
                "damaged" => new StringContent("<html><p>half a page"),
                "external" => new StringContent("<!DOCTYPE x [<!ENTITY e SYSTEM 'file:///etc/passwd'>]><p>&e;</p>"),
                "endless" => new StreamContent(new Endless()),
                _ when File.Exists(ContentFolder.PathOf(path)) => new StringContent(File.ReadAllText(ContentFolder.PathOf(path))),
                _ => null,
            };
            return Task.FromResult(new HttpResponseMessage(content is null ? HttpStatusCode.NotFound : HttpStatusCode.OK) { Content = content });
        }
    }

    private sealed class Endless : MemoryStream
    {
        public override int Read(Span<byte> buffer)
        {
            buffer.Fill((byte)' ');
            return buffer.Length;
        }

        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) => new(Read(buffer.Span));
    }
}
