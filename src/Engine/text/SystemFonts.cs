namespace Quorvex;

/// <summary>
/// Finds font files that the system's packages installed. The content build packs them; a running game never looks here.
/// </summary>
public static class SystemFonts
{
    private static readonly Lazy<Dictionary<string, string>> Files = new(() =>
    {
        var files = new Dictionary<string, string>();
        foreach (var folder in Folders().Where(Directory.Exists))
            foreach (var file in Directory.EnumerateFiles(folder, "*.*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
                if (Path.GetExtension(file) is ".ttf" or ".ttc" or ".otf")
                    files.TryAdd(Path.GetFileNameWithoutExtension(file), file);
        return files;
    });

    /// <summary>The file of a font such as "Manrope-Bold", null when it is not installed.</summary>
    public static string? Find(string name) => Files.Value.GetValueOrDefault(name);

    private static IEnumerable<string> Folders() =>
    [
        "/usr/share/fonts", "/usr/local/share/fonts", "/Library/Fonts",
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "fonts"),
    ];
}
