using System.Numerics;

namespace Quorvex;

/// <summary>
/// Shapes that are turned on a lathe or bent from a tube. Without facets they are smooth, and their size decides how
/// many sides they get.
/// </summary>
internal static class RoundSolids
{
    private const float ShellThickness = .045f;
    private static readonly float CreaseCosine = MathF.Cos(50 * MathF.PI / 180);

    /// <summary>
    /// Turns a profile (radius, height), given from bottom to top along the outside, about the y axis. The arc is in
    /// degrees from +z. Capes and hoods must be shells: without thickness their ink line breaks open. With sparkle every
    /// other facet is darker, and all are towards the foot.
    /// </summary>
    public static void Lathe(this MeshBuilder mesh, Vector2[] profile, int facets = 0, float from = 0, float to = 360,
        bool isShell = false, bool isRound = false, float sparkle = 0)
    {
        float radius = profile.Max(p => p.X), height = profile[^1].Y - profile[0].Y;
        if (mesh.IsTooSmall(MathF.Max(radius, height / 2)))
            return;
        if (!isRound)
            profile = WithoutFineSteps(mesh, profile);
        float start = float.DegreesToRadians(from), arc = float.DegreesToRadians(to - from);
        if (isShell)
            profile = Thicken(mesh, profile, start, start + arc);
        var slopes = profile.Skip(1).Select((p, i) => Slope(profile[i], p)).ToArray();
        var sides = facets > 0 ? facets : Math.Max(3, (int)MathF.Ceiling(mesh.Segments(radius) * (to - from) / 360));

        for (var row = 0; row < slopes.Length; row++)
        {
            Vector2 lowerNormal = Blend(slopes, row, row - 1, isRound), upperNormal = Blend(slopes, row, row + 1, isRound);
            for (var side = 0; side < sides; side++)
            {
                float left = start + arc * side / sides, right = start + arc * (side + 1) / sides;
                var wall = new Quad(Turn(profile[row], left), Turn(profile[row], right), Turn(profile[row + 1], right),
                    Turn(profile[row + 1], left));
                var shade = 1 + sparkle * (row + 2 - slopes.Length - side % 2);
                if (facets > 0)
                    mesh.Face(Turn(slopes[row], (left + right) / 2), shade, wall.A, wall.B, wall.C, wall.D);
                else
                    Smooth(mesh, wall, new(Turn(lowerNormal, left), Turn(lowerNormal, right), Turn(upperNormal, right),
                        Turn(upperNormal, left)));
            }
        }
    }

    /// <summary>The arc is in degrees from the lower to the upper pole: 0 to 90 is a dome.</summary>
    public static void Ball(this MeshBuilder mesh, float radius, int facets = 0, float from = -90, float to = 90)
    {
        var rings = Math.Max(2, (int)MathF.Round(mesh.Segments(radius) * .65f * (to - from) / 180));
        var profile = Enumerable.Range(0, rings + 1)
            .Select(i => float.DegreesToRadians(from + (to - from) * i / rings))
            .Select(angle => new Vector2(MathF.Max(0, MathF.Cos(angle)), MathF.Sin(angle)) * radius).ToArray();
        mesh.Lathe(profile, facets, isRound: true);
    }

    /// <summary>Stands on the origin.</summary>
    public static void Cylinder(this MeshBuilder mesh, float bottom, float top, float height, int facets = 0)
    {
        var bevel = MathF.Min(.03f, MathF.Min(height, bottom) / 3);
        mesh.Lathe([new(0, 0), new(bottom - bevel, 0), new(bottom, bevel), new(top, height - bevel),
            new(top - bevel, height), new(0, height)], facets);
    }

    /// <summary>Stands on the origin; up and down tell how far its tips reach.</summary>
    public static void Crystal(this MeshBuilder mesh, float radius, float up, float down, int facets) =>
        mesh.Lathe([new(0, -down), new(radius, 0), new(radius * .92f, up * .22f), new(0, up)], facets, sparkle: .14f);

    /// <summary>A tube with a radius at every point of its path; a last radius of 0 gives a horn.</summary>
    public static void Tube(this MeshBuilder mesh, Vector3[] path, float[] radii, int facets = 0)
    {
        var length = path.Skip(1).Select((p, i) => Vector3.Distance(p, path[i])).Sum();
        if (mesh.IsTooSmall(MathF.Max(radii.Max(), length * .4f)))
            return;
        var sides = facets > 0 ? facets : Math.Max(4, mesh.Segments(radii.Max()) * 3 / 4);
        var up = MathF.Abs(Direction(path, 0).Z) > .9f ? Vector3.UnitX : Vector3.UnitZ;
        Vector3[][] rings = new Vector3[path.Length][], normals = new Vector3[path.Length][];
        for (var i = 0; i < path.Length; i++)
        {
            var forward = Direction(path, i);
            up = Vector3.Normalize(up - forward * Vector3.Dot(up, forward));
            var side = Vector3.Cross(forward, up);
            normals[i] = Enumerable.Range(0, sides).Select(k => k * MathF.Tau / sides)
                .Select(angle => up * MathF.Cos(angle) + side * MathF.Sin(angle)).ToArray();
            rings[i] = normals[i].Select(normal => path[i] + normal * radii[i]).ToArray();
        }

        for (var i = 1; i < path.Length; i++)
        {
            var slope = (radii[i - 1] - radii[i]) / MathF.Max(.001f, Vector3.Distance(path[i], path[i - 1]));
            var lean = Direction(path, i) * slope;
            for (var k = 0; k < sides; k++)
            {
                var next = (k + 1) % sides;
                var wall = new Quad(rings[i - 1][k], rings[i - 1][next], rings[i][next], rings[i][k]);
                Vector3 left = normals[i][k] + lean, right = normals[i][next] + lean;
                if (facets > 0)
                    mesh.Face(left + right, 1, wall.A, wall.B, wall.C, wall.D);
                else
                    Smooth(mesh, wall, new(left, right, right, left));
            }
        }
        mesh.Face(-Direction(path, 0), 1, rings[0]);
        mesh.Face(Direction(path, path.Length - 1), 1, rings[^1]);
    }

    /// <summary>A rounded limb between two joints.</summary>
    public static void Limb(this MeshBuilder mesh, Vector3 from, Vector3 to, float fromRadius, float toRadius)
    {
        var along = Vector3.Normalize(to - from);
        mesh.Tube([from - along * fromRadius * .8f, from, to, to + along * toRadius * .8f],
            [fromRadius * .55f, fromRadius, toRadius, toRadius * .55f]);
    }

    /// <summary>A ring about the y axis. Above 1, tall makes a band of it. Its seam is on the inside.</summary>
    public static void Torus(this MeshBuilder mesh, float radius, float thickness, float tall, int facets = 0)
    {
        var edges = mesh.IsTooFine(thickness) ? 3 : 5;
        var profile = Enumerable.Range(0, edges + 1).Select(i => (i / (float)edges - .5f) * MathF.Tau)
            .Select(angle => new Vector2(radius + MathF.Cos(angle) * thickness, MathF.Sin(angle) * thickness * tall)).ToArray();
        mesh.Lathe(profile, facets, isRound: true);
    }

    private readonly record struct Quad(Vector3 A, Vector3 B, Vector3 C, Vector3 D);

    private static void Smooth(MeshBuilder mesh, Quad wall, Quad normals)
    {
        mesh.Triangle(wall.A, wall.B, wall.C, normals.A, normals.B, normals.C);
        mesh.Triangle(wall.A, wall.C, wall.D, normals.A, normals.C, normals.D);
    }

    /// <summary>Leads the profile back along the inside, and closes both ends of the arc.</summary>
    private static Vector2[] Thicken(MeshBuilder mesh, Vector2[] profile, float start, float end)
    {
        var last = profile.Length - 1;
        var inner = profile.Select((p, i) =>
            p - Slope(profile[Math.Max(0, i - 1)], profile[Math.Min(last, i + 1)]) * ShellThickness).ToArray();
        foreach (var angle in (float[])[start, end])
            for (var i = 0; i < last; i++)
                mesh.Face(Turn(Vector2.UnitX, angle + (angle == end ? 1 : -1)), 1.1f, Turn(profile[i], angle),
                    Turn(profile[i + 1], angle), Turn(inner[i + 1], angle), Turn(inner[i], angle));
        return [.. profile, .. inner.Reverse(), profile[0]];
    }

    private static Vector2[] WithoutFineSteps(MeshBuilder mesh, Vector2[] profile)
    {
        List<Vector2> kept = [profile[0]];
        for (var i = 1; i < profile.Length - 1; i++)
            if (!mesh.IsTooFine(MathF.Abs(profile[i].X - kept[^1].X) + MathF.Abs(profile[i].Y - kept[^1].Y)))
                kept.Add(profile[i]);
        return [.. kept, profile[^1]];
    }

    /// <summary>Smooths the normal towards a neighbour, unless the edge between the two is a sharp one.</summary>
    private static Vector2 Blend(Vector2[] slopes, int row, int neighbour, bool isRound)
    {
        if (neighbour < 0 || neighbour >= slopes.Length)
            return slopes[row];
        var isSharp = !isRound && Vector2.Dot(slopes[row], slopes[neighbour]) < CreaseCosine;
        return isSharp ? slopes[row] : Vector2.Normalize(slopes[row] + slopes[neighbour]);
    }

    private static Vector2 Slope(Vector2 lower, Vector2 upper) => Vector2.Normalize(new(upper.Y - lower.Y, lower.X - upper.X));

    private static Vector3 Turn(Vector2 point, float angle) => new(point.X * MathF.Sin(angle), point.Y, point.X * MathF.Cos(angle));

    private static Vector3 Direction(Vector3[] path, int index)
    {
        var before = index > 0 ? Vector3.Normalize(path[index] - path[index - 1]) : Vector3.Zero;
        var after = index < path.Length - 1 ? Vector3.Normalize(path[index + 1] - path[index]) : Vector3.Zero;
        return Vector3.Normalize(before + after);
    }
}
