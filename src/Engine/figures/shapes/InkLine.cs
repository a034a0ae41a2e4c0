using System.Numerics;

namespace Quorvex;

/// <summary>The shape inside out, for the shader to push away from the body along smoothed normals.</summary>
internal static class InkLine
{
    /// <summary>Marks corners of the ink line by their glow.</summary>
    public const float Mark = -1;

    public static IEnumerable<ShapeCorner> Around(List<ShapeCorner> corners)
    {
        Dictionary<(Vector3, int), Vector3> normals = [];
        for (var i = 0; i < corners.Count; i++)
        {
            var first = i - i % 3;
            var toNext = Vector3.Normalize(corners[first + (i + 1) % 3].Position - corners[i].Position);
            var toLast = Vector3.Normalize(corners[first + (i + 2) % 3].Position - corners[i].Position);
            var angle = MathF.Acos(Math.Clamp(Vector3.Dot(toNext, toLast), -1, 1));
            var share = Vector3.Normalize(Vector3.Cross(toNext, toLast)) * angle;
            normals[Key(corners[i])] = normals.GetValueOrDefault(Key(corners[i])) + share;
        }
        for (var i = 0; i < corners.Count; i += 3)
            foreach (var corner in (int[])[i, i + 2, i + 1])
                yield return corners[corner] with { Normal = normals[Key(corners[corner])], Glow = Mark, Gloss = 0 };
    }

    private static (Vector3, int) Key(ShapeCorner vertex) => (Vector3.Round(vertex.Position * 400), vertex.Part);
}
