/*
 * Cuts one sub-mesh into GpuMesh pieces whose corners can be numbered in 16 bits. Split numbers
 * the vertices in the order of their first use, gathers corners and indices, and loads a piece
 * when the next triangle might not fit and once more for the rest. Nothing is uploaded before the
 * result is enumerated, and the pieces are the caller's to dispose.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>Brings a scene's mesh to the graphics card in parts that are small enough for 16-bit indices.</summary>
internal static class MeshSplitter
{
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private readonly record struct Corner(Vector3 Place, Vector3 Normal, Vector2 Texture, PackedColour Colour);

    /// <summary>
    /// Each offset is the sum of the field sizes before it in Corner: 12 bytes for a Vector3, 8 for
    /// the Vector2.
    /// </summary>
    private static readonly CornerValue[] Values =
    [
        new(0, 3, CornerValue.Float, false, 0),
        new(2, 3, CornerValue.Float, false, 12),
        new(1, 2, CornerValue.Float, false, 24),
        new(3, 4, CornerValue.UnsignedByte, true, 32),
    ];

    public static IEnumerable<GpuMesh> Split(Mesh mesh, int subMesh)
    {
        var triangles = mesh.GetTriangles(subMesh);
        Dictionary<int, ushort> numbers = [];
        List<Corner> corners = [];
        List<ushort> order = [];
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            if (corners.Count > ushort.MaxValue - 3)
            {
                // The spans look straight into the lists, so these may be cleared only after the
                // upload.
                yield return GpuMesh.Load<Corner>(CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(order), Values);
                numbers.Clear();
                corners.Clear();
                order.Clear();
            }
            foreach (var vertex in (ReadOnlySpan<int>)[triangles[i], triangles[i + 1], triangles[i + 2]])
            {
                if (!numbers.TryGetValue(vertex, out var number))
                {
                    numbers[vertex] = number = (ushort)corners.Count;
                    corners.Add(Read(mesh, vertex));
                }
                order.Add(number);
            }
        }
        // Without a whole triangle there is no piece at all.
        if (order.Count > 0)
            yield return GpuMesh.Load<Corner>(CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(order), Values);
    }

    private static Corner Read(Mesh mesh, int vertex) => new(mesh.Vertices[vertex], At(mesh.Normals, vertex, Vector3.Zero),
        At(mesh.TextureCoordinates, vertex, Vector2.Zero), PackedColour.From(At(mesh.Colors, vertex, Color.White).ToVector()));

    private static T At<T>(T[] values, int index, T otherwise) => index < values.Length ? values[index] : otherwise;
}
