using System.Numerics;

namespace Quorvex;

/// <summary>
/// Triangles that code may read, build and change. Assign an array to change it; a missing one counts as white, flat or
/// zero.
/// </summary>
public sealed class Mesh
{
    private int[][] triangles = [[]];
    private Vector3[] vertices = [], normals = [];
    private Vector4[] tangents = [];
    private Vector2[] textureCoordinates = [], textureCoordinates2 = [];
    private Color[] colors = [];

    public string Name { get; set; } = "";
    public Vector3[] Vertices { get => vertices; set => Set(ref vertices, value); }
    public Vector3[] Normals { get => normals; set => Set(ref normals, value); }
    public Vector4[] Tangents { get => tangents; set => Set(ref tangents, value); }
    public Vector2[] TextureCoordinates { get => textureCoordinates; set => Set(ref textureCoordinates, value); }
    public Vector2[] TextureCoordinates2 { get => textureCoordinates2; set => Set(ref textureCoordinates2, value); }
    public Color[] Colors { get => colors; set => Set(ref colors, value); }

    /// <summary>Parts that may have materials of their own.</summary>
    public int SubMeshCount
    {
        get => triangles.Length;
        set
        {
            var kept = triangles;
            triangles = [.. Enumerable.Range(0, value).Select(i => i < kept.Length ? kept[i] : [])];
            Version++;
        }
    }

    /// <summary>Changes with the mesh.</summary>
    internal int Version { get; private set; }

    /// <summary>Three numbers of vertices each, clockwise as seen from outside.</summary>
    public int[] GetTriangles(int subMesh = 0) => triangles[subMesh];

    public void SetTriangles(int[] value, int subMesh = 0) => Set(ref triangles[subMesh], value);

    public void Clear()
    {
        (vertices, normals, tangents, textureCoordinates, textureCoordinates2, colors) = ([], [], [], [], [], []);
        (triangles, Version) = ([[]], Version + 1);
    }

    private void Set<T>(ref T[] field, T[] value) => (field, Version) = (value, Version + 1);
}
