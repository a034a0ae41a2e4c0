using System.Numerics;

namespace Quorvex;

internal record struct ShapeCorner
{
    public Vector3 Position, Normal, Colour;
    public float Gloss, Glow;
    public bool IsTeam;
    public int Part;
}

/// <summary>How finely a shape is cut, with sizes in units of the field. Software rendering pays by the triangle.</summary>
internal sealed record Detail(float Roundness, float SmallestPart, float SmallestStep)
{
    /// <summary>Cards and close-ups.</summary>
    public static readonly Detail Full = new(1, 0, 0);

    public static readonly Detail Battle = new(.5f, .052f, .05f);

    /// <summary>The ink line follows the larger parts only.</summary>
    public static readonly Detail Outline = Battle with { SmallestPart = .12f };

    public static readonly Detail Shadow = new(.42f, .17f, .12f);
}

/// <summary>
/// Collects the triangles of a shape. Corners may come in any order: the normals tell which side is outside.
/// The size is that of the finished figure, so that the level of detail is judged as it will be seen.
/// </summary>
internal sealed class MeshBuilder(Detail detail, float size = 1)
{
    private Matrix4x4 transform = Matrix4x4.Identity;
    private Matrix4x4 normalTransform = Matrix4x4.Identity;
    private float scale = 1;

    public List<ShapeCorner> Vertices { get; } = [];

    /// <summary>Until a colour is named, that of the team.</summary>
    public Paint Paint { get; set; } = new(Vector3.One, 0, 0, IsTeam: true);

    public int Part { get; set; }

    public Matrix4x4 Transform
    {
        get => transform;
        set
        {
            transform = value;
            Matrix4x4.Invert(value, out var inverse);
            normalTransform = Matrix4x4.Transpose(inverse);
            scale = MathF.Max(Row(value, 0), MathF.Max(Row(value, 1), Row(value, 2)));
        }
    }

    public bool IsTooSmall(float radius) => radius * scale * size < detail.SmallestPart;

    public bool IsTooFine(float step) => step * scale * size < detail.SmallestStep;

    /// <summary>Sides of a round shape, by the radius at which it is seen.</summary>
    public int Segments(float radius) =>
        Math.Max(5, (int)MathF.Round(Math.Clamp(5 + 26 * radius * scale * size, 6, 22) * detail.Roundness));

    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Vector3 normalA, Vector3 normalB, Vector3 normalC, float shade = 1)
    {
        ShapeCorner first = Corner(a, normalA, shade), second = Corner(b, normalB, shade), third = Corner(c, normalC, shade);
        var facing = Vector3.Cross(second.Position - first.Position, third.Position - first.Position);
        if (facing.LengthSquared() < 1e-11f)
            return;
        var isTurned = Vector3.Dot(facing, first.Normal + second.Normal + third.Normal) < 0;
        Vertices.AddRange(isTurned ? [first, third, second] : [first, second, third]);
    }

    /// <summary>A flat face. The hint only has to point roughly outwards.</summary>
    public void Face(Vector3 hint, float shade, params ReadOnlySpan<Vector3> corners)
    {
        var normal = Vector3.Zero;
        for (var i = 2; i < corners.Length; i++)
            normal += Vector3.Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
        if (normal.LengthSquared() < 1e-14f)
            return;
        normal = Vector3.Normalize(Vector3.Dot(normal, hint) < 0 ? -normal : normal);
        for (var i = 2; i < corners.Length; i++)
            Triangle(corners[0], corners[i - 1], corners[i], normal, normal, normal, shade);
    }

    private ShapeCorner Corner(Vector3 position, Vector3 normal, float shade) => new()
    {
        Position = Vector3.Transform(position, transform),
        Normal = Vector3.Normalize(Vector3.TransformNormal(normal, normalTransform)),
        Colour = Paint.Colour * shade,
        Gloss = Paint.Gloss,
        Glow = Paint.Glow,
        IsTeam = Paint.IsTeam,
        Part = Part,
    };

    private static float Row(Matrix4x4 m, int row) => new Vector3(m[row, 0], m[row, 1], m[row, 2]).Length();
}
