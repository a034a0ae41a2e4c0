using System.Reflection;
using System.Text.Json;
using SkiaSharp;

namespace Quorvex;

/// <summary>The open bundles, and what the program finds in the one that is always open: theme, drawings, fonts.</summary>
public static class Assets
{
    /// <summary>The bundle with the pictures that all screens share.</summary>
    public const string SharedSprites = "resource/sprites/common";

    private static readonly Dictionary<string, Bundle> Bundles = [];
    private static readonly TemplateClasses Classes = new();
    private static MistakeReport report = (place, text) => Log.Error($"{place}: {text}");

    internal static TemplateBuilder Builder { get; } = new(Classes, new TemplateValues(Find), (place, text) => report(place, text));

    /// <summary>Assets are only loaded to look at them: no hook of the game's classes is called.</summary>
    internal static bool IsChecking { get; private set; }

    /// <summary>The package's own resources. Null when the program came without them.</summary>
    public static Bundle? Package { get; private set; }

    public static Theme Theme { get; private set; } = new();
    public static Artwork Art { get; private set; } = new(Theme, _ => null, Log.Warning);
    public static Fonts Fonts { get; private set; } = new(Theme, _ => null, Log.Warning);

    public static ITextRenderer Text { get; private set; } = new TextRenderer(Theme, Fonts, Art);

    /// <summary>Lets templates name the classes of this assembly; see <see cref="TemplateClassesAttribute"/>.</summary>
    public static void Use(Assembly assembly) => Classes.Add(assembly);

    /// <summary>The class that templates know by this name.</summary>
    internal static Type? Class(string name) => Classes.Find(name);

    /// <summary>The open bundle of this name.</summary>
    public static Bundle? Find(string bundle) => Bundles.GetValueOrDefault(bundle);

    /// <summary>A picture of the common set, or a drawing by its name.</summary>
    public static Sprite? Sprite(string name) => Find(SharedSprites)?.Load<Sprite>(name) ?? Art.Sprite(name);

    /// <summary>Frees the memory of pictures and sounds that nothing refers to.</summary>
    public static void FreeUnused()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
    }

    internal static void Check(MistakeReport mistakes) => (IsChecking, report) = (true, mistakes);

    internal static void Open(string folder)
    {
        Package = Bundle.Open(Path.Combine(folder, ContentFolder.Package));
        if (Package is null)
        {
            Log.Error($"the content is missing or damaged: {Path.Combine(folder, ContentFolder.Package)}");
            return;
        }
        Show(ReadTheme(Package), name => Package.OpenFile($"art/ui/{name}.svg"), OpenFont);
    }

    /// <summary>Makes this the look of all that is drawn.</summary>
    internal static void Show(Theme theme, Func<string, Stream?> openDrawing, Func<string, SKData?> openFont)
    {
        Theme = theme;
        Art = new Artwork(theme, openDrawing, Log.Warning);
        Fonts = new Fonts(theme, openFont, Log.Warning);
        Text = new TextRenderer(theme, Fonts, Art);
        Fonts.Changed += LayoutTree.MarkAll;
    }

    /// <summary>
    /// Paints a little of everything for nobody. The first time takes a quarter of a second, which another thread has
    /// while the window opens.
    /// </summary>
    internal static void Warm()
    {
        using var bitmap = new SKBitmap(64, 64);
        using var canvas = new SKCanvas(bitmap);
        IPicture text = Text.Lay("0", TextStyle.Of(Theme.Look("title"), Theme), new(float.PositiveInfinity));
        text.Paint(canvas, default);
        (Art.Sprite("panels/button") as IPicture)?.Paint(canvas, new SKSize(64, 64));
    }

    /// <summary>Closes everything, the package last.</summary>
    internal static void Close()
    {
        foreach (var bundle in Bundles.Values.OrderBy(bundle => bundle == Package).ToArray())
            bundle.Close(destroyAssets: true);
        Package = null;
    }

    internal static bool Add(Bundle bundle) => Bundles.TryAdd(bundle.Name, bundle);
    internal static void Remove(Bundle bundle) => Bundles.Remove(bundle.Name);

    private static object? Find(string? bundle, string name, Type type) =>
        bundle is null ? Sprite(name) ?? (IsChecking ? null : Art.StandIn) : Find(bundle)?.Load(name, type);

    private static Theme ReadTheme(Bundle package)
    {
        try
        {
            using var file = package.OpenFile("art/ui/theme.json");
            if (file is not null)
                return Theme.Read(file);
            Log.Error("there is no theme");
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            Log.Error($"the theme is damaged: {error.Message}");
        }
        return new Theme();
    }

    private static SKData? OpenFont(string name)
    {
        foreach (var extension in (ReadOnlySpan<string>)[".ttf", ".ttc", ".otf"])
            if (Package?.MapFile($"fonts/{name}{extension}") is { } file)
                return file;
        return null;
    }
}
