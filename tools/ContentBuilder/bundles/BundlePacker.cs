using System.IO.Compression;
using System.Text;

namespace Quorvex.Content;

/// <summary>Writes bundles as zip archives that depend on nothing but their content, and the lists that name them.</summary>
internal static class BundlePacker
{
    private static readonly SourceLine NoLine = new("", 0);
    private static readonly DateTimeOffset Stamp = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>The files of a build by their path in the output folder.</summary>
    public static SortedDictionary<string, byte[]> Pack(List<BundleContent> bundles)
    {
        var files = new SortedDictionary<string, byte[]>(StringComparer.Ordinal);
        var package = bundles.Single(bundle => bundle.Name == BundleSources.Package);
        var entries = new List<Element>();
        foreach (var bundle in bundles.Where(bundle => bundle != package))
        {
            var hash = BundleHash.Of(Manifest(bundle), bundle.Files.Values);
            files.Add($"{ContentFolder.Bundles}/{hash}{ContentFolder.BundleExtension}", Archive(bundle));
            entries.Add(Element("item", ("Name", bundle.Name), ("Dependencies", string.Join(' ', bundle.Needs)), ("Hash", hash)));
        }

        // The program's own list says what it brings along, the manifest what a content server offers.
        package.Files["BuiltinAssetBundle.data"] = ElementFile.Write(List("BuiltinAssetBundle", entries));
        files.Add(ContentFolder.Package, Archive(package));
        var manifest = new BundleContent("manifest") { Files = { ["AssetBundleManifest.data"] = ElementFile.Write(List("AssetBundleManifest", entries)) } };
        files.Add(ContentFolder.Manifest, Archive(manifest));
        return files;
    }

    private static Element List(string type, List<Element> entries) =>
        new("data", NoLine) { Settings = { new("class", type, NoLine) }, Children = { new("AssetBundles", NoLine) { Children = entries } } };

    private static Element Element(string name, params (string Name, string Value)[] settings) =>
        new(name, NoLine) { Settings = [.. settings.Where(setting => setting.Value.Length > 0).Select(setting => new Setting(setting.Name, setting.Value, NoLine))] };

    private static string Manifest(BundleContent bundle) => new BundleManifest(bundle.Name, bundle.Needs, [.. bundle.Files.Keys]).Write();

    private static byte[] Archive(BundleContent bundle)
    {
        using var stream = new MemoryStream();
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        {
            Add(BundleManifest.Entry, Encoding.UTF8.GetBytes(Manifest(bundle)));
            foreach (var (name, bytes) in bundle.Files)
                Add(name, bytes);

            void Add(string name, byte[] bytes)
            {
                // Stored, so that the game reads a file where it lies.
                var entry = archive.CreateEntry(name, CompressionLevel.NoCompression);
                (entry.LastWriteTime, entry.ExternalAttributes) = (Stamp, 0);
                using var target = entry.Open();
                target.Write(bytes);
            }
        }
        return stream.ToArray();
    }
}
