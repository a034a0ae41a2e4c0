using System.IO.Compression;
using System.Net;
using System.Text;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>The download of bundles from a server that breaks off, sends nonsense, and has something new now and then.</summary>
public sealed class BundlePullTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Engine engine;
    private readonly BundleServer server = new();

    public BundlePullTests()
    {
        Assets.Use(typeof(QXModule).Assembly);
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        AssetBundleLoader.Initialize();
        HttpRequest.Use(server);
    }

    public void Dispose()
    {
        HttpRequest.Use(new SocketsHttpHandler());
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        engine.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void What_has_come_stays_and_the_next_try_goes_on_from_there()
    {
        foreach (var name in (string[])["one", "two", "three", "four", "five"])
            server.Offer(name, $"the first {name}");
        server.Broken = "three";
        Assert.True(Pull().isError);
        Assert.True(AssetBundleLoader.TryReload());
        Assert.Equal("the first two", AssetBundleLoader.LoadAsset<string>("two", "text"));
        Assert.Null(AssetBundleLoader.LoadAssetBundle("three"));

        (server.Broken, server.Damaged) = ("", "four");
        server.Asked.Clear();
        Assert.False(Pull().isError);
        Assert.Equal(["GET Linux", "GET three from 100", "GET four", "GET four", "GET five"], server.Asked.Where(request => request.StartsWith("GET", StringComparison.Ordinal)));
        Assert.True(AssetBundleLoader.TryReload());
        Assert.All((string[])["three", "four", "five"], name => Assert.Equal($"the first {name}", AssetBundleLoader.LoadAsset<string>(name, "text")));

        server.Asked.Clear();
        Assert.False(Pull().isError);
        Assert.Single(server.Asked);

        // Bundles in use cannot be exchanged under those who use them.
        server.Offer("two", "the second two");
        Assert.False(Pull().isError);
        Assert.False(AssetBundleLoader.TryReload());
    }

    /// <summary>The game ended in the middle or after the last byte, or another program wrote into the file.</summary>
    [Theory]
    [InlineData(-1, HttpStatusCode.BadRequest)]
    [InlineData(0, HttpStatusCode.RequestedRangeNotSatisfiable)]
    [InlineData(1, HttpStatusCode.RequestedRangeNotSatisfiable)]
    public void A_piece_to_which_the_server_has_no_rest_is_no_obstacle(int more, HttpStatusCode answer)
    {
        server.Offer("one", "text");
        Assert.False(Pull().isError);
        var file = Directory.GetFiles(AssetBundleLoader.LoaderPath, "*.ab").Single();
        var bytes = File.ReadAllBytes(file);
        Array.Resize(ref bytes, bytes.Length + more);
        File.WriteAllBytes(file + ".tmp", bytes);
        File.Delete(file);
        server.NoRest = answer;
        Assert.False(Pull().isError);
        Assert.True(AssetBundleLoader.TryReload());
        Assert.Equal("text", AssetBundleLoader.LoadAsset<string>("one", "text"));
    }

    [Fact]
    public void A_server_that_fails_for_a_while_costs_no_piece()
    {
        server.Offer("one", "text");
        server.Broken = "one";
        Assert.True(Pull().isError);
        (server.Broken, server.Missing) = ("", "one");
        Assert.True(Pull().isError);
        Assert.Single(Directory.GetFiles(AssetBundleLoader.LoaderPath, "*.tmp"));
    }

    [Fact]
    public void Whoever_ends_the_game_during_a_download_can_start_it_again()
    {
        foreach (var version in (string[])["first", "second"])
        {
            server.Offer("one", $"the {version} one");
            server.Offer("two", $"the {version} two");
            var known = AssetBundleLoader.CachedBundles().Count;
            Assert.False(Pull(() => Assert.InRange(AssetBundleLoader.CachedBundles().Count, known, int.MaxValue)).isError);
        }
        Assert.Equal(2, Directory.GetFiles(AssetBundleLoader.LoaderPath, "*.ab").Length);

        // A file that is damaged all the same costs the downloads, but not the game.
        File.WriteAllText(Directory.GetFiles(AssetBundleLoader.LoaderPath, "*.ab")[0], "");
        AssetBundleLoader.Initialize();
        Assert.NotNull(AssetBundleLoader.LoadAsset<Node>("gallery", "GALLERY"));
        Assert.Null(AssetBundleLoader.LoadAssetBundle("one"));
    }

    [Fact]
    public void What_came_with_the_program_is_never_loaded_again()
    {
        var own = AssetBundleLoader.CachedBundles()["gallery"].Hash;
        server.Offer("gallery", "a newer one");
        Assert.False(Pull().isError);
        server.TakeBack("gallery", own);
        server.Asked.Clear();
        Assert.False(Pull().isError);
        Assert.Single(server.Asked);
        Assert.True(AssetBundleLoader.TryReload());
        Assert.NotNull(AssetBundleLoader.LoadAsset<Node>("gallery", "GALLERY"));
    }

    [Fact]
    public void A_download_can_bring_the_font_of_a_language()
    {
        var list = new Element("data", new("", 0));
        list.Settings.AddRange([new("class", nameof(QXFontsBundle), list.Place), new("Fonts", "module/fonts:New@ja_jp module/fonts:New@xx_xx module/fonts:New", list.Place)]);
        var font = File.ReadAllBytes(SystemFonts.Find("Quicksand-Bold")!);
        server.Offer("module/fonts", ("fonts.data", ElementFile.Write(list)), ("New@ja_jp.ttf", font), ("New@xx_xx.ttf", font), ("New.ttf", font));
        Assert.False(Pull().isError);
        Assert.True(AssetBundleLoader.TryReload());
        var own = Assets.Fonts.Fallback;
        AssetBundleLoader.LoadAsset<QXFontsBundle>("module/fonts", "fonts")!.Apply();
        Assert.Equal([.. own.Select(static font => font.Name.EndsWith("ja_jp", StringComparison.Ordinal) ? "New@ja_jp" : font.Name), "New@xx_xx"], Assets.Fonts.Fallback.Select(static font => font.Name));
        Assets.Fonts.Fallback = own;
    }

    [Fact]
    public void A_page_that_tells_of_a_failure_is_no_bundle()
    {
        server.Offer("one", "text");
        server.Missing = "one";
        Assert.True(Pull().isError);
        Assert.Empty(Directory.GetFiles(AssetBundleLoader.LoaderPath, "*.tmp"));
    }

    [Fact]
    public void A_folder_that_could_not_be_made_at_the_start_is_made_later()
    {
        Directory.Delete(AssetBundleLoader.LoaderPath, recursive: true);
        server.Offer("one", "text");
        Assert.False(Pull().isError);
    }

    private LoaderPullOperation Pull(Action? meanwhile = null)
    {
        var pull = AssetBundleLoader.PullFromURL("http://content/Linux/", "Linux");
        engine.Until(() =>
        {
            Thread.Sleep(1);
            meanwhile?.Invoke();
            return !pull.keepWaiting;
        }, limit: 60, step: 0.001);
        return pull;
    }

    private sealed class BundleServer : HttpMessageHandler
    {
        private const int Half = 100;

        private readonly Dictionary<string, (string Hash, byte[] File)> bundles = [];

        public List<string> Asked { get; } = [];
        public string Broken { get; set; } = "";
        public string Damaged { get; set; } = "";
        public string Missing { get; set; } = "";

        /// <summary>The answer to whoever asks for a rest; none sends it.</summary>
        public HttpStatusCode? NoRest { get; set; }

        public void Offer(string name, string text) => Offer(name, ("text.txt", Encoding.UTF8.GetBytes(text)));

        public void Offer(string name, params (string Name, byte[] Bytes)[] files)
        {
            var manifest = new BundleManifest(name, [], [.. files.Select(static file => file.Name)]).Write();
            bundles[name] = (BundleHash.Of(manifest, [.. files.Select(static file => file.Bytes)]), Pack([(BundleManifest.Entry, Encoding.UTF8.GetBytes(manifest)), .. files]));
        }

        /// <summary>Has an older version again.</summary>
        public void TakeBack(string name, string hash) => bundles[name] = (hash, []);

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            var (name, from) = (request.RequestUri!.AbsolutePath["/Linux/".Length..], request.Headers.Range?.Ranges.First().From ?? 0);
            lock (Asked)
                Asked.Add($"{request.Method} {name}" + (from > 0 ? $" from {from}" : ""));
            if (name == Missing)
                return Task.FromResult(new HttpResponseMessage(HttpStatusCode.NotFound) { Content = new StringContent("there is nothing") });
            var file = name == "Linux" ? List() : bundles[name].File;
            if (request.Method == HttpMethod.Get && name == Damaged)
            {
                (file, Damaged) = ([.. file], "");
                file[^200] ^= 1;
            }
            if (from > 0 && NoRest is { } refusal)
                return Task.FromResult(new HttpResponseMessage(refusal) { Content = new StringContent("there is no more") });
            HttpContent content = request.Method == HttpMethod.Get && name == Broken
                ? new StreamContent(new BreakingStream(file[..Half])) : new ByteArrayContent(file[(int)from..]);
            if (from > 0)
                content.Headers.ContentRange = new(from, file.Length - 1, file.Length);
            return Task.FromResult(new HttpResponseMessage(from > 0 ? HttpStatusCode.PartialContent : HttpStatusCode.OK) { Content = content });
        }

        private byte[] List()
        {
            var items = new Element("AssetBundles", new("", 0));
            foreach (var (name, (hash, _)) in bundles)
                items.Children.Add(new("item", items.Place) { Settings = [new("Name", name, items.Place), new("Hash", hash, items.Place)] });
            var list = ElementFile.Write(new("data", items.Place) { Settings = [new("class", "AssetBundleManifest", items.Place)], Children = [items] });
            var manifest = new BundleManifest("manifest", [], ["AssetBundleManifest.data"]).Write();
            return Pack((BundleManifest.Entry, Encoding.UTF8.GetBytes(manifest)), ("AssetBundleManifest.data", list));
        }

        private static byte[] Pack(params (string Name, byte[] Bytes)[] files)
        {
            using var stream = new MemoryStream();
            using (var archive = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
                foreach (var (name, bytes) in files)
                    using (var entry = archive.CreateEntry(name, CompressionLevel.NoCompression).Open())
                        entry.Write(bytes);
            return stream.ToArray();
        }
    }

    /// <summary>Ends like a line that was cut.</summary>
    private sealed class BreakingStream(byte[] bytes) : MemoryStream(bytes)
    {
        public override int Read(Span<byte> buffer) => base.Read(buffer) is var count and > 0 ? count : throw new IOException("cut");
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) => ValueTask.FromResult(Read(buffer.Span));
    }
}
