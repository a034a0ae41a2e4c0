namespace Quorvex.Content;

/// <summary>
/// Sorts the content folder into bundles. A folder is a bundle of its files; what the game needs before anything else,
/// the folders package and art, is the one bundle that is always open.
/// </summary>
internal static class BundleSources
{
    public const string Package = "package";

    /// <summary>Folders and files that other parts of the builder read.</summary>
    private static readonly string[] Elsewhere = ["records/", "parts/", Languages.Folder, ContentFolder.Pages + "/", BattleFiles.UnitsFile, BattleFiles.StageFile];

    /// <param name="units">Name what stands in the bundle of units, if records are there.</param>
    public static List<BundleContent> Read(string folder, TemplateSources templates, UnitTemplates? units = null)
    {
        var bundles = new SortedDictionary<string, BundleContent>(StringComparer.Ordinal) { [Package] = new(Package) };
        foreach (var path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var file = Path.GetRelativePath(folder, path).Replace('\\', '/');
            var (name, asset) = Split(file);
            if (name.Length == 0)
                continue;
            if (!bundles.TryGetValue(name, out var bundle))
                bundles.Add(name, bundle = new(name));
            if (asset.Length == 0)
                continue;
            // Art has readers of its own.
            if (file.EndsWith(".xml", StringComparison.Ordinal) && !file.StartsWith("art/", StringComparison.Ordinal))
            {
                if (templates.Read(file) is { } root)
                    bundle.Add(name == UnitTemplates.Bundle && units is not null ? units.AssetOf(asset) : Path.GetFileNameWithoutExtension(asset), root);
            }
            else
                bundle.Files.Add(asset, File.ReadAllBytes(path));
        }
        if (bundles.TryGetValue(UnitTemplates.Bundle, out var models))
            units?.AddMissing(models);
        foreach (var bundle in bundles.Values)
        {
            bundle.Refers.RemoveWhere(name => name == bundle.Name || name == Package || !bundles.ContainsKey(name));
            bundle.Needs = Reach(bundle, bundles);
        }
        return [.. bundles.Values];
    }

    /// <summary>Bundle and asset of a file; no bundle for what is not packed, no asset for what others make one of.</summary>
    private static (string Bundle, string Asset) Split(string file)
    {
        var top = file.IndexOf('/');
        if (top < 0 || Elsewhere.Any(start => file.StartsWith(start, StringComparison.Ordinal)) || Path.GetFileName(file)[0] == '.' || file.EndsWith(".md", StringComparison.Ordinal))
            return ("", "");
        return file[..top] switch
        {
            SoundFiles.Folder when SoundFiles.IsPlan(file) => (SoundFiles.Folder, ""),
            Package => (Package, file[(top + 1)..]),
            "art" => (Package, file),
            _ => (file[..file.LastIndexOf('/')], Path.GetFileName(file)),
        };
    }

    private static List<string> Reach(BundleContent from, SortedDictionary<string, BundleContent> bundles)
    {
        var found = new SortedSet<string>(StringComparer.Ordinal);
        var open = new Stack<string>(from.Refers);
        while (open.TryPop(out var name))
            if (name != from.Name && found.Add(name))
                foreach (var next in bundles[name].Refers.Where(bundles.ContainsKey))
                    open.Push(next);
        return [.. found];
    }
}
