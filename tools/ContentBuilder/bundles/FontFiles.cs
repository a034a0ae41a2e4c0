/*
 * Reads the theme, if there is one, and adds each installed font it names to the package bundle,
 * under fonts/ with the extension of the file found.
 */
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>Packs the fonts that the theme names. They come from the packages of the system that builds, not from the repository.</summary>
internal static class FontFiles
{
    private const string ThemePath = "art/ui/theme.json";

    public static void Add(string folder, BundleContent package, MistakeList mistakes)
    {
        var file = Path.Combine(folder, ThemePath);
        if (!File.Exists(file))
            return;
        Theme theme;
        try
        {
            using var stream = File.OpenRead(file);
            theme = Theme.Read(stream);
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            mistakes.Add(new Place(ThemePath, (int)((error as JsonException)?.LineNumber ?? 0) + 1), error.Message.Split(" Path:")[0]);
            return;
        }
        // Fallback names that are keys of Fonts are covered by their values. Distinct must follow
        // the cut at '#', because adding the same file name twice would throw.
        foreach (var font in theme.Fonts.Values.Concat(theme.Fallback.Where(name => !theme.Fonts.ContainsKey(name))).Select(name => name.Split('#')[0]).Distinct())
        {
            if (SystemFonts.Find(font) is { } path)
                package.Files.Add($"fonts/{font}{Path.GetExtension(path)}", File.ReadAllBytes(path));
            else
                Console.WriteLine($"content: the font {font} is not installed here; the next one takes its place");
        }
    }
}
