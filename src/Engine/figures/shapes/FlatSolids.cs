/*
 * Cuts boxes and plates into flat faces and hands them to a MeshBuilder. Both leave out a shape
 * that is too small for the level of detail, and set a bevel that is too fine to 0; its strips
 * then have no area and the builder drops them. Faces come with a hint that points outwards, so
 * their corners need no fixed direction. The helpers of Plate do need one: they count on an
 * outline that runs counterclockwise.
 */
using System.Numerics;

namespace Quorvex;

/// <summary>Shapes with flat faces. Bevels are lighter than the faces beside them: that makes things look carved.</summary>
internal static class FlatSolids
{
    /// <summary>
    /// Multiplies the paint. White gives 1.16 * 200 = 232 in a packed corner, still below 255.
    /// </summary>
    private const float EdgeLight = 1.16f;

    /// <summary>A box around the origin. The taper scales its top.</summary>
    public static void Box(this MeshBuilder mesh, Vector3 size, float bevel, Vector2 taper)
    {
        var half = size / 2;
        // In battle, at scale 1, a box with a longest side of .12 gives .06 * .8 = .048, below
        // .052, and is left out; one of .14 gives .056 and stays.
        if (mesh.IsTooSmall(MathF.Max(half.X, MathF.Max(half.Y, half.Z)) * .8f))
            return;
        if (mesh.IsTooFine(bevel))
            bevel = 0;

        // Each corner of the box has three points, one on each face that meets there.
        Vector3 Point(Vector3 corner, int face)
        {
            // Pulled in by the bevel on all axes, then put back out on the face's own. With half
            // sizes of 1 and a bevel of .1, the corner (1, 1, 1) on face 0 is (1, .9, .9).
            var point = corner * (half - new Vector3(bevel));
            point[face] = corner[face] * half[face];
            // From 0 at the bottom to 1 at the top, so the taper grows evenly with height. The box
            // must have some height, since half of it divides.
            var height = (point.Y / half.Y + 1) / 2;
            return point * new Vector3(1 + (taper.X - 1) * height, 1, 1 + (taper.Y - 1) * height);
        }

        for (var axis = 0; axis < 3; axis++)
        {
            // Each edge strip runs along the last axis, between the faces of the other two. Three
            // axes, two sides and two edges give the 12 edges of a box once each.
            int next = (axis + 1) % 3, last = (axis + 2) % 3;
            foreach (var side in (int[])[-1, 1])
            {
                Vector3 Corner(int a, int b)
                {
                    Vector3 corner = default;
                    (corner[axis], corner[next], corner[last]) = (side, a, b);
                    return corner;
                }

                mesh.Face(Corner(0, 0), 1, Point(Corner(-1, -1), axis), Point(Corner(1, -1), axis),
                    Point(Corner(1, 1), axis), Point(Corner(-1, 1), axis));
                foreach (var edge in (int[])[-1, 1])
                {
                    Vector3 from = Corner(edge, -1), to = Corner(edge, 1);
                    // Along the last axis the two ends cancel out, so the hint points diagonally
                    // away from the edge, such as (2, 2, 0).
                    mesh.Face(from + to, EdgeLight, Point(from, axis), Point(to, axis), Point(to, next), Point(from, next));
                    // One axis already meets all 8 corners: two sides, two edges, two ends.
                    if (axis == 0)
                        foreach (var corner in (Vector3[])[from, to])
                            mesh.Face(corner, EdgeLight, Point(corner, 0), Point(corner, 1), Point(corner, 2));
                }
            }
        }
    }

    /// <summary>A closed outline in x and y, thickened along z.</summary>
    public static void Plate(this MeshBuilder mesh, Vector2[] outline, float depth, float bevel)
    {
        // Measured from the origin, not from the middle of the outline, and without the depth.
        if (mesh.IsTooSmall(outline.Max(p => MathF.Max(MathF.Abs(p.X), MathF.Abs(p.Y))) * .8f))
            return;
        if (mesh.IsTooFine(bevel))
            bevel = 0;
        if (Area(outline) < 0)
            outline = outline.Reverse().ToArray();
        var inner = outline.Select((_, i) => Inset(outline, i, bevel)).ToArray();
        // These are indices, and the inner outline keeps the same order, so they serve for it too.
        var triangles = Triangulate(outline);
        var half = depth / 2;

        foreach (var side in (int[])[-1, 1])
            for (var i = 0; i < triangles.Length; i += 3)
                mesh.Face(Vector3.UnitZ * side, 1, new(inner[triangles[i]], side * half),
                    new(inner[triangles[i + 1]], side * half), new(inner[triangles[i + 2]], side * half));
        for (var i = 0; i < outline.Length; i++)
        {
            var j = (i + 1) % outline.Length;
            var edge = outline[j] - outline[i];
            // To the right of an edge is outside: (1, 0) along the bottom gives (0, -1). It is as
            // long as the edge, so adding the edge's length along z below tilts the hint by 45
            // degrees.
            var outwards = new Vector3(edge.Y, -edge.X, 0);
            var rim = half - bevel;
            // Without a bevel the wall itself takes the lighter shade.
            mesh.Face(outwards, bevel == 0 ? EdgeLight : 1, new(outline[i], -rim), new(outline[j], -rim),
                new(outline[j], rim), new(outline[i], rim));
            foreach (var side in (int[])[-1, 1])
                mesh.Face(outwards + Vector3.UnitZ * side * edge.Length(), EdgeLight, new(outline[i], side * rim),
                    new(outline[j], side * rim), new(inner[j], side * half), new(inner[i], side * half));
        }
    }

    private static Vector2 Inset(Vector2[] outline, int index, float distance)
    {
        var point = outline[index];
        var before = Vector2.Normalize(point - outline[(index + outline.Length - 1) % outline.Length]);
        var after = Vector2.Normalize(outline[(index + 1) % outline.Length] - point);
        var inwards = new Vector2(-before.Y - after.Y, before.X + after.X);
        var length = inwards.LengthSquared();
        // Moves both edges in by the full distance: a square corner at (1, 0) with .1 goes to (.9,
        // .1). At a sharp spike that shift would be over six times the distance, so there it goes
        // back by about 1.4 times instead. Neighbouring points must differ, or there is no
        // direction to normalize.
        return point + (length < .1f ? (after - before) * .7f * distance : inwards * (2 * distance / length));
    }

    /// <summary>Cuts off one convex corner after the other.</summary>
    private static int[] Triangulate(Vector2[] outline)
    {
        var rest = Enumerable.Range(0, outline.Length).ToList();
        List<int> triangles = [];
        // Ends when a full round finds nothing to cut, so an outline that crosses itself cannot
        // loop forever. Otherwise n points give n - 2 triangles.
        for (int i = 0, misses = 0; rest.Count > 2 && misses < rest.Count; i++)
        {
            int a = rest[i % rest.Count], b = rest[(i + 1) % rest.Count], c = rest[(i + 2) % rest.Count];
            // The corner must turn left and no other remaining point may lie in its triangle or on
            // its border.
            var isEar = Turn(outline[a], outline[b], outline[c]) > 1e-9f && !rest.Any(p => p != a && p != b && p != c
                && Turn(outline[a], outline[b], outline[p]) >= 0 && Turn(outline[b], outline[c], outline[p]) >= 0
                && Turn(outline[c], outline[a], outline[p]) >= 0);
            misses = isEar ? 0 : misses + 1;
            if (!isEar)
                continue;
            triangles.AddRange([a, b, c]);
            rest.Remove(b);
        }
        return triangles.ToArray();
    }

    /// <summary>
    /// Twice the area of the triangle, above 0 when c lies left of the line from a to b.
    /// </summary>
    private static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    /// <summary>
    /// Also twice the area; Plate uses only its sign. A unit square gives 2 counterclockwise and -2
    /// clockwise.
    /// </summary>
    private static float Area(Vector2[] outline) =>
        outline.Select((p, i) => Turn(Vector2.Zero, p, outline[(i + 1) % outline.Length])).Sum();
}
