using Quorvex;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>The real theme, drawings and fonts, read from the content folder.</summary>
internal sealed class HouseArt
{
    public static readonly string Folder = FindFolder();

    public readonly List<string> Warnings = [];
    public readonly Theme Theme;
    public readonly Artwork Art;
    public readonly Fonts Fonts;
    public readonly TextRenderer Text;

    public HouseArt()
    {
        using (var file = File.OpenRead(Path.Combine(Folder, "theme.json")))
            Theme = Theme.Read(file);
        Art = new Artwork(Theme, name => Open(Path.Combine(Folder, name + ".svg")), Warnings.Add);
        Fonts = new Fonts(Theme, Font, Warnings.Add);
        Text = new TextRenderer(Theme, Fonts, Art);
    }

    /// <summary>Makes this the look that graphics share.</summary>
    public static void Open()
    {
        using var file = File.OpenRead(Path.Combine(Folder, "theme.json"));
        Assets.Show(Theme.Read(file), name => Open(Path.Combine(Folder, name + ".svg")), Font);
    }

    private static SKData? Font(string name) => SystemFonts.Find(name) is { } file ? SKData.Create(file) : null;

    private static FileStream? Open(string? file) => File.Exists(file) ? File.OpenRead(file) : null;

    private static string FindFolder()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder!.FullName, "content", "art", "ui")))
            folder = folder.Parent;
        return Path.Combine(folder.FullName, "content", "art", "ui");
    }
}
