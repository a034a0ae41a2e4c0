/*
 * Turns the description of a stage into meshes: the flat ground, the water, and all else in
 * groups. Build collects cliffs, river edge and scenery in one list of pieces, lights them when
 * all are there, and packs them; ground and water are made apart and get no light here. The list
 * and the random numbers are not reset, so a builder serves for one Build.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>Builds the solid parts of a stage.</summary>
internal sealed class StageBuilder(ArtFolder art, XElement stage, StageLook look)
{
    private const float BankLine = 1.03f;

    /// <summary>Stays below the most corners of a mesh.</summary>
    private const int PiecesPerMesh = 24;

    private readonly ShapeReader reader = new(art);
    /// <summary>
    /// A fixed seed gives the same cliffs each time. Every draw shifts those after it, so another
    /// order of calls changes their look.
    /// </summary>
    private readonly Random random = new(8);
    private readonly List<MeshBuilder> pieces = [];

    /// <summary>Centre and half the width of every run of walkable cells.</summary>
    public static Vector2[] FindBridges(string cells)
    {
        List<Vector2> bridges = [];
        for (var i = 0; i < cells.Length; i++)
        {
            // In "~~==~~" the run starts at 2 and is 2 wide: its centre is 2 - 3 + 1 = 0 and its
            // half width 1.
            var width = cells[i..].TakeWhile(cell => cell == '=').Count();
            if (width > 0)
                bridges.Add(new(i - cells.Length / 2 + width / 2f, width / 2f));
            // The loop's own step then skips the cell after the run, which is known to be no
            // bridge.
            i += width;
        }
        return [.. bridges];
    }

    /// <summary>Ground, water, then the scenery.</summary>
    public MeshData[] Build()
    {
        var island = stage.Element("island") ?? throw stage.Mistake("There is no island.");
        var river = stage.Element("river") ?? throw stage.Mistake("There is no river.");
        var outline = island.Points("outline");
        AddCliffs(outline, island.Elements("ledge").ToArray());
        AddRiverEdge(river);
        foreach (var piece in stage.Elements("scenery").Elements())
            Add(piece, Matrix4x4.Identity);
        foreach (var piece in pieces)
            Light(piece);
        return
        [
            MeshData.Pack(Surface(outline).Vertices),
            MeshData.Pack(Read(Use("river"), Matrix4x4.Identity).Vertices),
            .. pieces.Chunk(PiecesPerMesh).Select(some => MeshData.Pack(some.SelectMany(piece => piece.Vertices).ToList())),
        ];
    }

    private MeshBuilder Read(XElement shape, Matrix4x4 place)
    {
        var piece = new MeshBuilder(Detail.Full) { Transform = place };
        reader.Read(shape, piece);
        return piece;
    }

    private void Add(XElement shape, Matrix4x4 place)
    {
        pieces.Add(Read(shape, place));
        // Cliffs do not come through here, so they get no baked occlusion.
        Occlusion.Bake(pieces[^1], .5f, hasGround: true);
    }

    /// <summary>What glows needs no light.</summary>
    private void Light(MeshBuilder piece)
    {
        // Changes the corners in place. With light .4 and a glow of .5 the colour is multiplied by
        // .7.
        foreach (ref var corner in CollectionsMarshal.AsSpan(piece.Vertices))
            corner.Colour *= Vector3.Lerp(look.LightAt(corner.Position), Vector3.One, corner.Glow);
    }

    /// <summary>Bridges, and stones along the other cells and a little beyond the board.</summary>
    private void AddRiverEdge(XElement river)
    {
        string cells = river.Text("cells"), bridgeShape = river.Text("bridge", "bridge"), bank = river.Text("bank", "bank");
        // Half the width is the scale, so a run of two cells leaves the shape as it is. Scaling
        // comes first, or it would stretch the shift too.
        foreach (var bridge in FindBridges(cells))
            Add(Use(bridgeShape), Matrix4x4.CreateScale(bridge.Y, 1, 1) * Matrix4x4.CreateTranslation(bridge.X, 0, 0));
        // Two cells more at each end move the half length by two as well, so the stones stay in
        // line with the bridges.
        var edge = $"~~{cells}~~";
        for (var i = 0; i < edge.Length; i++)
        {
            var middle = i - edge.Length / 2 + .5f;
            if (edge[i] == '=')
                continue;
            Add(Use(bank), Matrix4x4.CreateTranslation(middle, 0, BankLine));
            // The opposite bank is the same shape, turned to face the other way.
            Add(Use(bank), Matrix4x4.CreateRotationY(MathF.PI) * Matrix4x4.CreateTranslation(middle, 0, -BankLine));
        }
    }

    private static XElement Use(string shape) => new("use", new XAttribute("shape", shape));

    /// <summary>Covers the river too; its shader leaves the river out.</summary>
    private static MeshBuilder Surface(Vector2[] outline)
    {
        var mesh = new MeshBuilder(Detail.Full);
        // A fan around the origin: the outline has to enclose it, with each edge in plain view
        // from there, or triangles would overlap.
        for (var i = 0; i < outline.Length; i++)
            mesh.Face(Vector3.UnitY, 1, Vector3.Zero, OnGround(outline[i]), OnGround(outline[(i + 1) % outline.Length]));
        return mesh;
    }

    private void AddCliffs(Vector2[] outline, XElement[] ledges)
    {
        var mesh = new MeshBuilder(Detail.Full);
        // The array matters: evaluated again, the points would get new random numbers and
        // neighbouring strips would no longer meet.
        var rows = ledges.Select(ledge => LedgePoints(outline, ledge)).ToArray();
        // Each strip joins two ledges and takes colour and shade from the first, so four ledges
        // make three strips.
        for (var row = 1; row < rows.Length; row++)
        {
            mesh.Paint = art.Palette.Paint(ledges[row - 1], ledges[row - 1].Text("colour"));
            for (var i = 0; i < outline.Length; i++)
            {
                var next = (i + 1) % outline.Length;
                var isRiverMouth = MathF.Abs(outline[i].Y) < 1.3f && MathF.Abs(outline[next].Y) < 1.3f;
                // Leaves the first three strips open where the river runs out; those further down
                // close the cliff.
                if (isRiverMouth && row <= 3)
                    continue;
                Vector3 a = rows[row - 1][i], b = rows[row - 1][next], c = rows[row][next], d = rows[row][i];
                var outwards = Vector3.Cross(b - a, d - a);
                var shade = ledges[row - 1].Number("shade", 1) * (.93f + .14f * random.NextSingle());
                mesh.Face(outwards, shade, a, b, c);
                // Slightly darker than its twin, so that the two halves can be told apart.
                mesh.Face(outwards, shade * .97f, a, c, d);
            }
        }
        pieces.Add(mesh);
    }

    private Vector3[] LedgePoints(Vector2[] outline, XElement ledge) => outline.Select((point, i) =>
    {
        // The direction at a point comes from its two neighbours, which must not coincide. The
        // outline has to run from +x towards +z for "out" to lead away from the island.
        var along = Vector2.Normalize(outline[(i + 1) % outline.Length] - outline[(i + outline.Length - 1) % outline.Length]);
        // From -.4 to .6 of the ledge's roughness, so points move outwards more often than
        // inwards.
        var rough = (random.NextSingle() - .4f) * ledge.Number("rough");
        var place = point + new Vector2(along.Y, -along.X) * (ledge.Number("out") + rough);
        return new Vector3(place.X, -ledge.Number("down") + rough * .3f, place.Y);
    }).ToArray();

    private static Vector3 OnGround(Vector2 point) => new(point.X, 0, point.Y);
}
