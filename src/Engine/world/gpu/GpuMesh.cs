using Raylib_cs;

namespace Quorvex;

/// <summary>A mesh on the graphics card.</summary>
internal sealed unsafe class GpuMesh : IDisposable
{
    private const int Float = 0x1406, Short = 0x1402, Byte = 0x1400, UnsignedByte = 0x1401;

    private readonly uint array, vertices, indices;
    private readonly int indexCount;

    public GpuMesh(MeshData data)
    {
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (PackedVertex* first = data.Vertices)
            vertices = Rlgl.LoadVertexBuffer(first, data.Vertices.Length * sizeof(PackedVertex), false);
        Attribute(0, 3, Float, false, 0);
        Attribute(2, 3, Short, true, 12);
        Attribute(3, 4, UnsignedByte, true, 20);
        Attribute(1, 1, Byte, false, 24);
        Attribute(5, 2, Byte, true, 25);
        fixed (ushort* first = data.Indices)
            indices = Rlgl.LoadVertexBufferElement(first, data.Indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        indexCount = data.Indices.Length;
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

    /// <summary>
    /// The places are those that raylib gives to the names vertexPosition, vertexTexCoord, vertexNormal, vertexColor and
    /// vertexTexCoord2.
    /// </summary>
    private static void Attribute(uint place, int count, int type, bool isShare, int offset)
    {
        Rlgl.SetVertexAttribute(place, count, type, isShare, sizeof(PackedVertex), offset);
        Rlgl.EnableVertexAttribute(place);
    }
}
