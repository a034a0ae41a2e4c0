using Raylib_cs;

namespace Quorvex;

/// <summary>Where a value stands in a corner, and at which place the shaders find it.</summary>
/// <param name="Place">
/// As raylib numbers the names vertexPosition, vertexTexCoord, vertexNormal, vertexColor, and 5 for vertexTexCoord2.
/// </param>
/// <param name="IsShare">Whole numbers arrive as parts of their greatest.</param>
internal readonly record struct CornerValue(uint Place, int Count, int Type, bool IsShare, int Offset)
{
    public const int Float = 0x1406, Short = 0x1402, Byte = 0x1400, UnsignedByte = 0x1401;
}

/// <summary>Triangles on the graphics card.</summary>
internal sealed unsafe class GpuMesh : IDisposable
{
    private readonly uint array, vertices, indices;
    private readonly int indexCount;

    private GpuMesh(void* corners, int count, int cornerSize, ReadOnlySpan<ushort> order, ReadOnlySpan<CornerValue> values, bool isChanging)
    {
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        vertices = Rlgl.LoadVertexBuffer(corners, count * cornerSize, isChanging);
        foreach (var value in values)
        {
            Rlgl.SetVertexAttribute(value.Place, value.Count, value.Type, value.IsShare, cornerSize, value.Offset);
            Rlgl.EnableVertexAttribute(value.Place);
        }
        fixed (ushort* first = order)
            indices = Rlgl.LoadVertexBufferElement(first, order.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        indexCount = order.Length;
    }

    /// <param name="order">Three corners a triangle.</param>
    /// <param name="isChanging">Whether <see cref="Update"/> will be called often.</param>
    public static GpuMesh Load<T>(
        ReadOnlySpan<T> corners, ReadOnlySpan<ushort> order, ReadOnlySpan<CornerValue> values, bool isChanging = false) where T : unmanaged
    {
        fixed (T* first = corners)
            return new(first, corners.Length, sizeof(T), order, values, isChanging);
    }

    public static GpuMesh Load(MeshData data) => Load<PackedVertex>(data.Vertices, data.Indices, PackedVertex.Values);

    /// <summary>Replaces the first corners.</summary>
    public void Update<T>(ReadOnlySpan<T> corners) where T : unmanaged
    {
        fixed (T* first = corners)
            Rlgl.UpdateVertexBuffer(vertices, first, corners.Length * sizeof(T), 0);
    }

    public void Draw() => Draw(0, indexCount);

    /// <summary>Draws a part of the order.</summary>
    public void Draw(int first, int count)
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElements(first, count, null);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertices);
        Rlgl.UnloadVertexBuffer(indices);
    }
}
