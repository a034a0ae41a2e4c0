using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>
/// A corner as the graphics card takes it. Colours are stored with head room, since edges may be lighter than white paint;
/// alpha marks team paint. A glow below 0 marks the ink line.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal record struct PackedVertex
{
    private const float FullColour = 200;

    /// <summary>Part stands at the place of the texture, glow and gloss at that of the second one.</summary>
    public static readonly CornerValue[] Values =
    [
        new(0, 3, CornerValue.Float, false, 0),
        new(2, 3, CornerValue.Short, true, 12),
        new(3, 4, CornerValue.UnsignedByte, true, 20),
        new(1, 1, CornerValue.Byte, false, 24),
        new(5, 2, CornerValue.Byte, true, 25),
    ];

    public Vector3 Position;
    public short NormalX, NormalY, NormalZ, Unused;
    public byte Red, Green, Blue, Team;
    public sbyte Part, Glow, Gloss, UnusedToo;

    public PackedVertex(in ShapeCorner vertex)
    {
        var normal = vertex.Normal == Vector3.Zero ? Vector3.Zero : Vector3.Normalize(vertex.Normal) * short.MaxValue;
        var colour = Vector3.Clamp(vertex.Colour * FullColour, Vector3.Zero, new(255));
        Position = vertex.Position;
        (NormalX, NormalY, NormalZ) = ((short)normal.X, (short)normal.Y, (short)normal.Z);
        (Red, Green, Blue) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
        Team = vertex.IsTeam ? byte.MaxValue : byte.MinValue;
        Part = (sbyte)vertex.Part;
        Glow = (sbyte)(Math.Clamp(vertex.Glow, -1, 1) * sbyte.MaxValue);
        Gloss = (sbyte)(Math.Clamp(vertex.Gloss, -1, 1) * sbyte.MaxValue);
    }
}

/// <summary>Triangles ready for the graphics card, equal corners only once.</summary>
internal sealed record MeshData(PackedVertex[] Vertices, ushort[] Indices)
{
    public const int MostVertices = ushort.MaxValue;

    public static MeshData Pack(IReadOnlyList<ShapeCorner> corners)
    {
        Dictionary<PackedVertex, ushort> numbers = [];
        var indices = new List<ushort>(corners.Count);
        for (var i = 0; i < corners.Count; i += 3)
            foreach (var corner in (ReadOnlySpan<int>)[i, i + 2, i + 1]) // the left-handed camera turns triangles over
            {
                var vertex = new PackedVertex(corners[corner]);
                if (!numbers.TryGetValue(vertex, out var number))
                {
                    if (numbers.Count == MostVertices)
                        throw new ArtException(new("", 0, "A mesh has too many corners."));
                    numbers[vertex] = number = (ushort)numbers.Count;
                }
                indices.Add(number);
            }
        var vertices = new PackedVertex[numbers.Count];
        foreach (var (vertex, number) in numbers)
            vertices[number] = vertex;
        return new MeshData(vertices, [.. indices]);
    }
}
