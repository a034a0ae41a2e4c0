using Quorvex;
using Quorvex.Content;
using SkiaSharp;

[assembly: TemplateClasses("Content.Tests")]

namespace Content.Tests;

public sealed class Card : Component
{
    [Slot] public Quorvex.Node m_Effect;
}

public sealed class Notes : DataAsset
{
    public int[] Steps = [];
    public Notes? Inner;
    internal int Seen;
    internal int Activations;

    public override void OnActivated() => Activations++;
}

public sealed class BundleTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("bundles").FullName;

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void Same_content_gives_same_bytes_wherever_it_lies()
    {
        var files = Pack("one");
        Write("other/place/.hidden", "differs");
        var again = Pack("other/place");
        Assert.Equal(files.Keys, again.Keys);
        Assert.All(files, file => Assert.Equal(file.Value, again[file.Key]));

        Write("other/place/sounds/tap.txt", "louder");
        var changed = Pack("other/place", write: false);
        Assert.Single(files.Keys.Except(changed.Keys));
    }

    [Fact]
    public void Bundles_name_all_they_need()
    {
        var archives = Pack("one").Values.Select(Open).ToDictionary(archive => Manifest(archive).Name);
        try
        {
            Assert.Equal(["battle/common", "sounds"], Manifest(archives["resource/window"]).Needs);
            Assert.Equal(["sounds"], Manifest(archives["battle/common"]).Needs);
            Assert.Empty(Manifest(archives["sounds"]).Needs);
            Assert.Equal(["BuiltinAssetBundle.data", "art/ui/gold.svg", "settings.txt"], Manifest(archives["package"]).Files);

            var list = ElementFile.Read(archives["package"].Read("BuiltinAssetBundle.data"));
            Assert.Equal(["battle/common", "resource/window", "sounds"], list.Children[0].Children.Select(item => item.Find("Name")!.Value));
        }
        finally
        {
            foreach (var archive in archives.Values)
                archive.Dispose();
        }
    }

    [Fact]
    public void Assets_are_found_by_name_and_type()
    {
        Write("one/resource/guide/News.xml", """<data class="Notes" Steps="1 2"><Inner class="Notes" Steps="3"/></data>""");
        Write("one/sounds/sprites.txt", "Tap gold\nLost nothing");
        Write("one/resource/guide/A.xml", """<data class="Notes" Inner="resource/guide:B"/>""");
        Write("one/resource/guide/B.xml", """<data class="Notes" Inner="resource/guide:A"/>""");
        Assets.Use(typeof(BundleTests).Assembly);
        var packed = Path.Combine(root, "packed");
        foreach (var (name, bytes) in Pack("one"))
        {
            Write($"packed/{name}", "");
            File.WriteAllBytes(Path.Combine(packed, name), bytes);
        }
        Assets.Open(packed);
        var open = Directory.GetFiles(Path.Combine(packed, ContentFolder.Bundles)).Select(file => Bundle.Open(file)!).ToDictionary(bundle => bundle.Name);

        var card = open["resource/window"].Load<Card>("SHOP")!;
        Assert.Same(card, open["resource/window"].Load<UiNode>("SHOP")!.GetBelow<Card>(true));
        Assert.Same(open["battle/common"].Load<Quorvex.Node>("Dust"), card.m_Effect);
        Assert.Equal("tap", open["sounds"].Load<string>("tap"));
        Assert.Equal("Tap", open["sounds"].Load<Sprite>("Tap")!.Name);
        Assert.Null(open["sounds"].Load<Quorvex.Node>("tap"));
        Assert.Null(open["sounds"].Load<string>("TAP"));
        Assert.Null(open["resource/window"].Load<Notes>("SHOP"));

        var notes = open["resource/guide"].Load<Notes>("News")!;
        notes.Seen = 5;
        Assert.Same(notes, open["resource/guide"].Load<Notes>("News"));
        Assert.Equal((1, 1), (notes.Activations, notes.Inner!.Activations));
        var circle = open["resource/guide"].Load<Notes>("A")!;
        Assert.Same(circle, circle.Inner!.Inner);
        Assert.Equal("B", circle.Inner.Name);
        var copy = DataAsset.Instantiate(notes);
        Assert.Equal((0, 2, 1), (copy.Seen, copy.Steps.Length, copy.Activations));
        Assert.Same(notes.Inner, copy.Inner);

        Assets.Close();
        Assert.True(notes.IsDestroyed && notes.Inner.IsDestroyed && card.Node.IsDestroyed);
        Assert.Null(open["resource/guide"].Load<Notes>("News"));
        Assert.Null(Bundle.Open(Path.Combine(root, "nowhere")));
        Assert.Null(Bundle.Open(Path.Combine(root, "one/sounds/tap.txt")));
    }

    [Fact]
    public void Every_look_of_the_game_finds_its_drawings_and_fonts()
    {
        Assets.Open(ContentFolder.Path);
        try
        {
            Assert.NotEmpty(Assets.Theme.Looks);
            foreach (var (name, look) in Assets.Theme.Looks)
            {
                Assert.All([look.Sprite, look.Hover, look.Pressed, look.Disabled, look.Chosen], sprite => Assert.True(sprite is null || Assets.Sprite(sprite) is not null, $"{name}: {sprite}"));
                Assert.True(Assets.Theme.Fonts.ContainsKey(look.Font), $"{name}: {look.Font}");
                Assert.True(Assets.Theme.Colours.ContainsKey(look.Colour) && Assets.Theme.Colours.ContainsKey(look.Off), $"{name}: {look.Colour}");
            }
        }
        finally
        {
            Assets.Close();
        }
    }

    /// <summary>Its file is not copied.</summary>
    [Fact]
    public void A_font_lives_on_when_its_bundle_has_closed()
    {
        var package = Bundle.Open(ContentFolder.PathOf(ContentFolder.Package))!;
        using var file = package.MapFile("fonts/Quicksand-Bold.ttf");
        using var font = new SKFont(SKTypeface.FromData(file), 20);
        package.Close(destroyAssets: true);
        Assert.InRange(font.MeasureText("Quorvex"), 60, 120);
    }

    [Fact]
    public void Parts_are_known_by_name_wherever_they_lie()
    {
        Pack("one");
        Write("one/parts/lobby/Frame.xml", "<ui/>");
        var mistakes = new List<string>();
        _ = new TemplateSources(Path.Combine(root, "one"), (place, text) => mistakes.Add($"{place.File}: {text}"));
        Assert.Equal(["parts/lobby/Frame.xml: there is already a part Frame: parts/Frame.xml"], mistakes);
    }

    private SortedDictionary<string, byte[]> Pack(string folder, bool write = true)
    {
        if (write)
        {
            Write($"{folder}/parts/Frame.xml", """<ui look="frame"><content/></ui>""");
            Write($"{folder}/resource/window/SHOP.xml", """<ui class="Card" m_Effect="battle/common:Dust"><use part="Frame"><ui/></use></ui>""");
            Write($"{folder}/battle/common/Dust.xml", """<node click="PlaySound(sounds:tap)"/>""");
            Write($"{folder}/sounds/tap.txt", "tap");
            Write($"{folder}/package/settings.txt", "x");
            Write($"{folder}/art/ui/gold.svg", "<svg/>");
        }
        var mistakes = new List<string>();
        var bundles = BundleSources.Read(Path.Combine(root, folder), new(Path.Combine(root, folder), (place, text) => mistakes.Add($"{place}: {text}")));
        Assert.Empty(mistakes);
        return BundlePacker.Pack(bundles);
    }

    private void Write(string file, string text)
    {
        var path = Path.Combine(root, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    private BundleArchive Open(byte[] bytes)
    {
        var path = Path.Combine(root, Guid.NewGuid().ToString());
        File.WriteAllBytes(path, bytes);
        return new BundleArchive(path);
    }

    private static BundleManifest Manifest(BundleArchive archive) =>
        BundleManifest.Read(System.Text.Encoding.UTF8.GetString(archive.Read(BundleManifest.Entry)!));
}
