using Quorvex;
using Quorvex.Content;

namespace Content.Tests;

public sealed class BundleTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("bundles").FullName;

    public void Dispose() => Directory.Delete(_root, recursive: true);

    [Fact]
    public void SameContentGivesSameBytesWhereverItLies()
    {
        var files = Pack("one");
        Write("other/place/.hidden", "differs");
        var again = Pack("other/place");
        Assert.Equal(files.Keys, again.Keys);
        Assert.All(files, file => Assert.Equal(file.Value, again[file.Key]));

        Write("other/place/sounds/tap.ogg", "louder");
        var changed = Pack("other/place", write: false);
        Assert.Single(files.Keys.Except(changed.Keys));
    }

    [Fact]
    public void BundlesNameAllTheyNeed()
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

    private SortedDictionary<string, byte[]> Pack(string folder, bool write = true)
    {
        if (write)
        {
            Write($"{folder}/parts/Frame.xml", """<ui look="frame"><content/></ui>""");
            Write($"{folder}/resource/window/SHOP.xml", """<ui><use part="Frame"><ui class="Card" m_Effect="battle/common:Dust"/></use></ui>""");
            Write($"{folder}/battle/common/Dust.xml", """<node click="PlaySound(sounds:tap)"/>""");
            Write($"{folder}/sounds/tap.ogg", "tap");
            Write($"{folder}/package/settings.txt", "x");
            Write($"{folder}/art/ui/gold.svg", "<svg/>");
        }
        var mistakes = new List<string>();
        var bundles = BundleSources.Read(Path.Combine(_root, folder), new(Path.Combine(_root, folder), (place, text) => mistakes.Add($"{place}: {text}")));
        Assert.Empty(mistakes);
        return BundlePacker.Pack(bundles);
    }

    private void Write(string file, string text)
    {
        var path = Path.Combine(_root, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    private BundleArchive Open(byte[] bytes)
    {
        var path = Path.Combine(_root, Guid.NewGuid().ToString());
        File.WriteAllBytes(path, bytes);
        return new BundleArchive(path);
    }

    private static BundleManifest Manifest(BundleArchive archive) =>
        BundleManifest.Read(System.Text.Encoding.UTF8.GetString(archive.Read(BundleManifest.Entry)!));
}
