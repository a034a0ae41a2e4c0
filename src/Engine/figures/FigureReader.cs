/*
 * Turns a figure's file into its parts and three meshes. Read flattens the child elements into
 * sources, checks their order and then asks the cache, so Build and Cut run only when it has
 * nothing to give for that fingerprint. The index of a source is also the number of its part in
 * the figure, in the mesh corners and in a Pose, so one order must hold throughout.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>Makes a figure from its file: parts, and meshes in three levels of detail.</summary>
internal sealed class FigureReader(ArtFolder art, IReadOnlyDictionary<string, MotionClip> clips, MeshCache cache)
{
    private readonly record struct Source(string Name, string Parent, Vector3 Pivot, XElement Shapes, bool IsMirrored);

    public FigureModel Read(XElement element, string fingerprint)
    {
        var sources = element.Elements().SelectMany(ReadSources).ToArray();
        // Pose sizes its arrays by the same limit. A pair counts twice: two parts and three pairs
        // make 8, one part more is refused.
        if (sources.Length is 0 or > FigureModel.MostParts)
            throw element.Mistake($"A figure has 1 to {FigureModel.MostParts} parts.");
        var figure = new FigureModel(element, sources.Select((_, i) => ReadPart(sources, i)).ToArray(), clips);
        // The cache keeps the three by position alone, so their order must match the constructor
        // call below, and a change here needs a new format name in MeshCache.
        var meshes = cache.Get("figure " + figure.Name, fingerprint, () =>
        [
            Build(sources, figure, Detail.Full, Detail.Full),
            Build(sources, figure, Detail.Battle, Detail.Outline),
            MeshData.Pack(Cut(sources, figure, Detail.Shadow).Vertices),
        ]);
        figure.Meshes = new(meshes[0], meshes[1], meshes[2]);
        return figure;
    }

    private static FigurePart ReadPart(Source[] sources, int index)
    {
        var source = sources[index];
        var parent = Array.FindIndex(sources, other => other.Name == source.Parent);
        // Pose solves the parts in one pass from first to last, so a parent at the same or a later
        // index is refused, as is an unknown name.
        if (source.Parent != "" && (parent < 0 || parent >= index))
            throw source.Shapes.Mistake($"'{source.Parent}' must stand before '{source.Name}', which hangs on it.");
        return new FigurePart(source.Name, parent, source.Pivot);
    }

    /// <summary>Body and ink line in one mesh: one call draws both.</summary>
    private MeshData Build(Source[] sources, FigureModel figure, Detail detail, Detail outlineDetail)
    {
        var body = Cut(sources, figure, detail);
        var outline = InkLine.Around(Cut(sources, figure, outlineDetail).Vertices);
        // The outline comes from a cut of its own, so baking the body leaves it as it is.
        Occlusion.Bake(body, figure.IsBuilding ? .9f : .55f, hasGround: figure.Hover < .5f);
        return MeshData.Pack([.. body.Vertices, .. outline]);
    }

    private MeshBuilder Cut(Source[] sources, FigureModel figure, Detail detail)
    {
        var reader = new ShapeReader(art);
        var mesh = new MeshBuilder(detail, figure.Scale);
        for (var i = 0; i < sources.Length; i++)
        {
            mesh.Part = i;
            // Shapes are drawn in the space of the whole figure, so a mirrored one goes from x =
            // .3 to -.3; ReadSources turns its pivot over to match.
            mesh.Transform = Matrix4x4.CreateScale(sources[i].IsMirrored ? -1 : 1, 1, 1);
            reader.ReadChildren(sources[i].Shapes, mesh);
        }
        return mesh;
    }

    /// <summary>A pair gives two parts, left and right as the figure itself would say.</summary>
    private static IEnumerable<Source> ReadSources(XElement element)
    {
        var (name, parent, pivot) = (element.Text("name"), element.Text("on"), element.Vector("pivot"));
        return element.Name.LocalName switch
        {
            "part" => [new(name, parent, pivot, element, false)],
            "pair" => [new("right-" + name, parent, pivot, element, false),
                new("left-" + name, parent, pivot with { X = -pivot.X }, element, true)],
            _ => [],
        };
    }
}
