/*
 * Turns one sub-mesh into pieces that each own a vertex array, a corner buffer and an index
 * buffer. Split walks the triangles, numbers the corners anew for each piece and uploads a piece
 * when the next triangle might not fit. It runs lazily, so the uploads happen while the caller
 * enumerates, and the caller has to dispose the pieces it receives.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvex;

/// <summary>A part of a scene's mesh on the graphics card, small enough for 16-bit indices.</summary>
internal sealed unsafe class MeshChunk : IDisposable
{
    /// <summary>
    /// Pack 1 leaves no gaps, so the fields start at bytes 0, 12, 24 and 32, the offsets that the
    /// constructor passes on. Change both together.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private readonly record struct Corner(Vector3 Place, Vector3 Normal, Vector2 Texture, PackedColour Colour);

    private readonly uint array, vertices, indices;
    private readonly int indexCount;

    private MeshChunk(Corner[] corners, ushort[] order)
    {
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (Corner* first = corners)
            vertices = Rlgl.LoadVertexBuffer(first, corners.Length * sizeof(Corner), false);
        Attribute(0, 3, 0x1406, false, 0);
        Attribute(2, 3, 0x1406, false, 12);
        Attribute(1, 2, 0x1406, false, 24);
        Attribute(3, 4, 0x1401, true, 32);
        // The vertex array remembers the index buffer that is bound while it is enabled, so this
        // has to come before it is disabled.
        fixed (ushort* first = order)
            indices = Rlgl.LoadVertexBufferElement(first, order.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        indexCount = order.Length;
    }

    public static IEnumerable<MeshChunk> Split(Mesh mesh, int subMesh)
    {
        int[] triangles = mesh.GetTriangles(subMesh);
        Dictionary<int, ushort> numbers = [];
        List<Corner> corners = [];
        List<ushort> order = [];
        for (int i = 0; i + 2 < triangles.Length; i += 3)
        {
            // Three new corners must still fit: at 65532 the triangle takes numbers up to 65534,
            // at 65533 a new piece begins.
            if (corners.Count > ushort.MaxValue - 3)
            {
                yield return new MeshChunk([.. corners], [.. order]);
                numbers.Clear();
                corners.Clear();
                order.Clear();
            }
            foreach (int vertex in (ReadOnlySpan<int>)[triangles[i], triangles[i + 1], triangles[i + 2]])
            {
                // Triangles that share a vertex share its corner, but only within a piece, since
                // the numbers start again at 0.
                if (!numbers.TryGetValue(vertex, out ushort number))
                {
                    numbers[vertex] = number = (ushort)corners.Count;
                    corners.Add(Read(mesh, vertex));
                }
                order.Add(number);
            }
        }
        if (order.Count > 0)
            yield return new MeshChunk([.. corners], [.. order]);
    }

    public void Draw()
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElements(0, indexCount, null);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertices);
        Rlgl.UnloadVertexBuffer(indices);
    }

    private static Corner Read(Mesh mesh, int vertex) => new(mesh.Vertices[vertex], At(mesh.Normals, vertex, Vector3.Zero),
        At(mesh.TextureCoordinates, vertex, Vector2.Zero), PackedColour.From(At(mesh.Colors, vertex, Color.White).ToVector()));

    /// <summary>
    /// A mesh with too few normals, texture coordinates or colours gets the default instead.
    /// </summary>
    private static T At<T>(T[] values, int index, T otherwise) => index < values.Length ? values[index] : otherwise;

    private static void Attribute(uint place, int size, int type, bool isShare, int offset)
    {
        Rlgl.SetVertexAttribute(place, size, type, isShare, sizeof(Corner), offset);
        Rlgl.EnableVertexAttribute(place);
    }
}
