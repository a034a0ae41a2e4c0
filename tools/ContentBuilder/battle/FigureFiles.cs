namespace Quorvex.Content;

/// <summary>Checks the art of the battle, and builds the meshes of figures and stages: that takes too long for a start.</summary>
internal static class FigureFiles
{
    private const string Folder = "art/battle";

    /// <summary>Meshes whose sources are unchanged are taken from the last build.</summary>
    public static (MeshCache Meshes, FigureLibrary? Figures, IEnumerable<string> Effects) Build(string source, string output, MistakeList mistakes)
    {
        var folder = Path.Combine(source, Folder);
        if (!Directory.Exists(folder))
            return (MeshCache.Open(null), null, []);
        var art = ArtFolder.Open(folder,
            mistake => mistakes.Add(new Place($"{Folder}/{mistake.File}", mistake.Line), mistake.Text));
        var cache = MeshCache.Open(Path.Combine(output, ContentFolder.Meshes));
        var figures = new FigureLibrary(art, cache);
        return (cache, figures, BattleArt.Check(art, figures, cache).Keys);
    }
}
