/*
 * Walks a tree of XML elements and adds the solids it names to a MeshBuilder. Read sets the mesh's
 * transform and paint for one element, hands it to the method for its kind, and puts both back, so
 * that siblings start alike. Groups, shared shapes, mirrors, rings and rows lead back into Read
 * for their children, while ReadSolid ends the descent. The fields carry the current row copy and
 * the depth of shared shapes through this recursion, so one reader must not serve two threads at
 * once.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>Turns the elements of the art files into triangles.</summary>
internal sealed class ShapeReader(ArtFolder art)
{
    /// <summary>What a row adds to the place of each further copy.</summary>
    private readonly record struct Shift(Vector3 At, Vector3 Turn, Vector3 Scale);

    /// <summary>
    /// Eight uses may lie within each other; the ninth throws, which also ends a shape that leads
    /// back to itself.
    /// </summary>
    private const int DeepestUse = 8;

    /// <summary>
    /// The copy is the index within the innermost row, and picks the colour. Being a field, it also
    /// reaches elements deep inside groups and shared shapes.
    /// </summary>
    private int copy, depth;

    /// <summary>
    /// Children start without a shift, so that of a row moves its direct children only and is not
    /// added again further down.
    /// </summary>
    public void ReadChildren(XElement parent, MeshBuilder mesh)
    {
        foreach (var child in parent.Elements())
            Read(child, mesh, default);
    }

    public void Read(XElement element, MeshBuilder mesh) => Read(element, mesh, default);

    private void Read(XElement element, MeshBuilder mesh, Shift shift)
    {
        var (transform, paint) = (mesh.Transform, mesh.Paint);
        // The left matrix acts first: an element is placed within its parent, then moved along
        // with it.
        mesh.Transform = Placement(element, shift) * transform;
        mesh.Paint = ReadPaint(element, paint);
        switch (element.Name.LocalName)
        {
            case "group": ReadChildren(element, mesh); break;
            case "use": ReadShared(element, mesh); break;
            case "mirror":
                ReadChildren(element, mesh);
                // Flips x in the mirror's own space, before its placement: a child at x = .3 comes
                // again at -.3.
                mesh.Transform = Matrix4x4.CreateScale(-1, 1, 1) * mesh.Transform;
                ReadChildren(element, mesh);
                break;
            case "ring": ReadRing(element, mesh); break;
            case "row": ReadRow(element, mesh); break;
            default: ReadSolid(element, mesh); break;
        }
        (mesh.Transform, mesh.Paint) = (transform, paint);
    }

    private void ReadShared(XElement element, MeshBuilder mesh)
    {
        if (!art.Shapes.TryGetValue(element.Text("shape"), out var shape))
            throw element.Mistake($"Unknown shape '{element.Text("shape")}'.");
        if (++depth > DeepestUse)
            throw element.Mistake($"Shape '{element.Text("shape")}' uses itself.");
        // Only the children are read, so placement and paint come from the element that uses the
        // shape, not from the shape's own root.
        ReadChildren(shape, mesh);
        depth--;
    }

    /// <summary>Copies about the y axis: a full circle, unless a step in degrees is given.</summary>
    private void ReadRing(XElement element, MeshBuilder mesh)
    {
        var count = (int)element.Number("count");
        var step = element.Number("step", 360f / count);
        // Each copy turns from this saved transform; otherwise the angles would add up. Six copies
        // without a step stand 60 degrees apart, the last at 300 from the first.
        var centre = mesh.Transform;
        for (var i = 0; i < count; i++)
        {
            var angle = float.DegreesToRadians(element.Number("from") + i * step);
            mesh.Transform = Matrix4x4.CreateRotationY(angle) * centre;
            ReadChildren(element, mesh);
        }
    }

    /// <summary>Copies side by side. A wobble in degrees makes them look set by hand.</summary>
    private void ReadRow(XElement element, MeshBuilder mesh)
    {
        var step = new Shift(element.Vector("step"), element.Vector("turning"), element.Vector("growing"));
        var wobble = element.Number("wobble");
        // The fixed seed gives a row the same wobble at every reading.
        var random = new Random(1);
        // A row within a row counts for itself, so the outer index must come back for the siblings
        // that follow.
        var outerCopy = copy;
        for (var i = 0; i < element.Number("count"); i++)
        {
            copy = i;
            var noise = wobble * (random.NextSingle() * 2 - 1);
            // All children of a copy share one noise. A wobble of 5 turns them by up to 5 degrees
            // either way and changes their scale by up to .1.
            var shift = new Shift(step.At * i, step.Turn * i + Vector3.UnitY * noise, step.Scale * i + new Vector3(noise * .02f));
            foreach (var child in element.Elements())
                Read(child, mesh, shift);
        }
        copy = outerCopy;
    }

    /// <summary>Several colours are taken in turn by the copies of a row.</summary>
    private Paint ReadPaint(XElement element, Paint inherited)
    {
        var colours = element.Text("colour").Split(' ');
        // With three colours, copy 4 takes the second. A colour replaces the inherited paint
        // whole, with its gloss, glow and any shade from above.
        var paint = colours[0] == "" ? inherited : art.Palette.Paint(element, colours[copy % colours.Length]);
        var (gloss, glow) = (element.Number("gloss", paint.Gloss), element.Number("glow", paint.Glow));
        // Without new colours, shades multiply on the way down: .5 within .8 gives .4. Gloss and
        // glow replace instead.
        return new(paint.Colour * element.Number("shade", 1), gloss, glow, paint.IsTeam);
    }

    /// <summary>
    /// Scales, turns about x, z and y, then moves, so neither scale nor turn affects the element's
    /// own place. The shift is added to the numbers, not multiplied as a matrix: growing by -.1
    /// leaves the third copy of a full-sized child at .8.
    /// </summary>
    private static Matrix4x4 Placement(XElement element, Shift shift)
    {
        var turn = Vector3.DegreesToRadians(element.Vector("turn") + shift.Turn);
        return Matrix4x4.CreateScale(element.Vector("scale", Vector3.One) + shift.Scale)
            * Matrix4x4.CreateRotationX(turn.X) * Matrix4x4.CreateRotationZ(turn.Z) * Matrix4x4.CreateRotationY(turn.Y)
            * Matrix4x4.CreateTranslation(element.Vector("at") + shift.At);
    }

    private static void ReadSolid(XElement element, MeshBuilder mesh)
    {
        var facets = (int)element.Number("facets");
        var arc = element.Numbers("arc");
        switch (element.Name.LocalName)
        {
            case "box":
                var size = element.Vector("size");
                // Stays below half the shortest side, so that opposite bevels do not meet: a
                // shortest side of .2 gives .06.
                var bevel = MathF.Min(.1f, .3f * MathF.Min(size.X, MathF.Min(size.Y, size.Z)));
                var taper = element.Numbers("taper");
                mesh.Box(size, element.Number("bevel", bevel), taper is [] ? Vector2.One : new(taper[0], taper[^1]));
                break;
            case "plate":
                var depth = element.Number("depth");
                mesh.Plate(element.Points("outline"), depth, MathF.Min(.05f, .35f * depth));
                break;
            case "crystal":
                var height = element.Numbers("height", 2);
                // Zero facets would make the lathe smooth, so a crystal falls back to six.
                mesh.Crystal(element.Numbers("radius", 1)[0], height[0], height[1], facets > 0 ? facets : 6);
                break;
            case "lathe":
                var (from, to) = arc is [] ? (0, 360) : (arc[0], arc[1]);
                mesh.Lathe(element.Points("profile"), facets, from, to, element.Flag("shell"));
                break;
            case "ball":
                // A unit ball stretched by the transform can have three different radii. Read
                // takes the stretch away afterwards.
                mesh.Transform = Matrix4x4.CreateScale(element.Vector("radius", Vector3.One)) * mesh.Transform;
                var (lower, upper) = arc is [] ? (-90, 90) : (arc[0], arc[1]);
                mesh.Ball(1, facets, lower, upper);
                break;
            case "cylinder":
                // A single number serves for both ends and gives straight sides.
                var ends = element.Numbers("radius", 1);
                mesh.Cylinder(ends[0], ends[^1], element.Number("height"), facets);
                break;
            case "torus":
                var ring = element.Numbers("radius", 2);
                mesh.Torus(ring[0], ring[1], element.Number("tall", 1), facets);
                break;
            case "tube" or "limb":
                // Each point holds x, y, z and a radius. A limb takes the first two points only
                // and ignores facets.
                var path = element.List("path", 4);
                if (path.Length < 2)
                    throw element.Mistake("A path needs two points.");
                var points = path.Select(p => new Vector3(p[0], p[1], p[2])).ToArray();
                if (element.Name.LocalName == "tube")
                    mesh.Tube(points, path.Select(p => p[3]).ToArray(), facets);
                else
                    mesh.Limb(points[0], points[1], path[0][3], path[1][3]);
                break;
            default:
                throw element.Mistake($"Unknown shape '{element.Name}'.");
        }
    }
}
