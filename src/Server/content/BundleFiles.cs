using System.IO.Compression;
using Microsoft.Extensions.FileProviders;
using Microsoft.Extensions.FileProviders.Physical;
using Microsoft.Extensions.Primitives;

namespace Quorvex.Server;

/// <summary>
/// The packed bundles by name, in a folder for each platform: all have the same. A client first asks for the list, which has the
/// platform's name, as in "Linux/Linux".
/// </summary>
/// <param name="folder">The built content; there files are named by their hash.</param>
internal sealed class BundleFiles(string folder) : IFileProvider
{
    private const string Description = "bundle.txt", Name = "bundle ";

    private readonly Lazy<Dictionary<string, string>> bundles = new(() => Find(Path.Combine(folder, ContentFolder.Bundles)));

    public IFileInfo GetFileInfo(string subpath)
    {
        var file = subpath.TrimStart('/').Split('/', 2) is not [var platform, var name] ? null
            : name == platform ? Path.Combine(folder, ContentFolder.Manifest)
            : platform == ContentFolder.Pages ? FindPage(name)
            : bundles.Value.GetValueOrDefault(name);
        return file is null ? new NotFoundFileInfo(subpath) : new PhysicalFileInfo(new(file));
    }

    public IDirectoryContents GetDirectoryContents(string subpath) => NotFoundDirectoryContents.Singleton;

    public IChangeToken Watch(string filter) => NullChangeToken.Singleton;

    /// <summary>NAME.LANGUAGE.html; where a language has none, the English one.</summary>
    private string? FindPage(string name)
    {
        if (name != Path.GetFileName(name)) return null;
        var english = $"{name.Split('.')[0]}.en_us.html";
        return Array.Find([Path.Combine(folder, ContentFolder.Pages, name), Path.Combine(folder, ContentFolder.Pages, english)], File.Exists);
    }

    private static Dictionary<string, string> Find(string folder)
    {
        var found = new Dictionary<string, string>();
        foreach (var file in Directory.EnumerateFiles(folder, "*" + ContentFolder.BundleExtension))
        {
            using var bundle = ZipFile.OpenRead(file);
            using var description = new StreamReader(bundle.GetEntry(Description)!.Open());
            if (description.ReadLine() is { } first && first.StartsWith(Name, StringComparison.Ordinal)) found[first[Name.Length..]] = file;
        }
        return found;
    }
}
