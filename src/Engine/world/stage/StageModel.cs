/*
 * Turns a stage's XML into its look, bridges, props and meshes, all in the constructor. Reading,
 * look and meshes each have their own fallback, so a failed step leaves defaults or nothing
 * instead of stopping the rest.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>A stage as its file describes it: island, river, bridges and scenery.</summary>
internal sealed class StageModel
{
    /// <summary>
    /// Told apart by position alone: ground, water, then scenery, in the order the builder must
    /// keep. Empty when building failed.
    /// </summary>
    private readonly MeshData[] meshes;

    public StageModel(ArtFolder art, string name, MeshCache cache)
    {
        var file = $"stage/{name}.xml";
        var stage = art.Try(file, art.Read) ?? new XElement("stage");
        Look = art.Try(file, _ => new StageLook(stage)) ?? new StageLook(new XElement("stage"));
        Props = stage.Element("scenery")?.Elements("use").ToArray() ?? [];
        Bridges = StageBuilder.FindBridges(stage.Element("river")?.Text("cells") ?? "");
        // Must cover whatever the meshes are built from, or a stale one could be reused.
        var fingerprint = art.Fingerprint([file, "palette.xml", .. art.Names("shapes")]);
        meshes = cache.Get("stage " + name, fingerprint, () => art.Try(file, _ => new StageBuilder(art, stage, Look).Build()) ?? []);
    }

    public StageLook Look { get; }

    public MeshData? Ground => meshes.ElementAtOrDefault(0);
    public MeshData? Water => meshes.ElementAtOrDefault(1);
    public IEnumerable<MeshData> Scenery => meshes.Skip(2);

    /// <summary>Centre and half the width of each.</summary>
    public IReadOnlyList<Vector2> Bridges { get; }

    /// <summary>What stands about by itself.</summary>
    public IReadOnlyList<XElement> Props { get; }
}
