using System.Reflection;
using System.Runtime.Loader;

namespace Quorvex.Content;

/// <summary>Loads every asset of the built content as the game would, with the game's classes but without calling them.</summary>
internal static class TemplateChecker
{
    /// <param name="output">The built content.</param>
    /// <param name="program">The game's assembly.</param>
    /// <param name="sheet">A picture of all screens to draw, if any; that takes a display.</param>
    /// <param name="language">What the screens speak.</param>
    public static MistakeList Run(string output, string program, string? sheet, string language)
    {
        var mistakes = new MistakeList();
        Assets.Use(Load(Path.GetFullPath(program)));
        Assets.Check((place, text) => mistakes.Add(new Place(place.File, place.Line), text));
        Assets.Open(output);
        var folder = Path.Combine(output, ContentFolder.Bundles);
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, $"*{ContentFolder.BundleExtension}") : [];
        var bundles = files.Select(Bundle.Open).Prepend(Assets.Package).OfType<Bundle>().OrderBy(bundle => bundle.Name, StringComparer.Ordinal).ToList();
        foreach (var bundle in bundles)
            foreach (var name in bundle.AssetNames)
                bundle.Load<object>(name);
        if (sheet is not null)
        {
            using var pictures = new ContactSheet(output, language);
            mistakes.Warnings.AddRange(pictures.Draw(bundles, sheet));
        }
        Assets.Close();
        return mistakes;
    }

    private static Assembly Load(string program)
    {
        // What the game uses lies beside it.
        AssemblyLoadContext.Default.Resolving += (context, name) =>
            Path.Combine(Path.GetDirectoryName(program)!, $"{name.Name}.dll") is var file && File.Exists(file) ? context.LoadFromAssemblyPath(file) : null;
        return AssemblyLoadContext.Default.LoadFromAssemblyPath(program);
    }
}
