namespace Quorvex;

/// <summary>The folder of the built content: beside an installed program, or in the artifacts of a source tree.</summary>
public static class ContentFolder
{
    public const string DataSheet = "datasheet.bin";

    /// <summary>Figures and stages as triangles, ready for the graphics card.</summary>
    public const string Meshes = "meshes.bin";

    /// <summary>The bundle that is always open.</summary>
    public const string Package = "package.ab";

    /// <summary>The bundle with the list of all others that a content server offers.</summary>
    public const string Manifest = "manifest.ab";

    /// <summary>Pages of the web server.</summary>
    public const string Pages = "pages";

    /// <summary>Holds the other bundles, each named by its hash.</summary>
    public const string Bundles = "loader";
    public const string BundleExtension = ".ab";

    public static string Path { get; } = Find();

    public static string PathOf(string file) => System.IO.Path.Combine(Path, file);

    private static string Find()
    {
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = System.IO.Path.GetDirectoryName(folder))
            if (File.Exists(System.IO.Path.Combine(folder, "content", DataSheet)))
                return System.IO.Path.Combine(folder, "content");
        return System.IO.Path.Combine(AppContext.BaseDirectory, "content");
    }
}
