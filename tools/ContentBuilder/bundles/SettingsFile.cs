using System.Text;
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>Reads the settings of the build as the game will: there a mistake would end it before the first picture.</summary>
internal static class SettingsFile
{
    private const string Name = "settings.json";

    public static void Check(BundleContent package, MistakeList mistakes)
    {
        if (!package.Files.TryGetValue(Name, out var text)) return;
        try
        {
            QXSettings.Read(Encoding.UTF8.GetString(text));
        }
        catch (JsonException error)
        {
            mistakes.Add(new Place($"{BundleSources.Package}/{Name}", (int)(error.LineNumber ?? 0) + 1), error.Message);
        }
    }
}
