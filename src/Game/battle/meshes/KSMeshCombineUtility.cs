/*
 * Lays the vertices of the parts end to end in arrays of their summed length, moved into the space
 * of the whole, and gathers the chosen triangles. The variable first marks where the current part
 * begins; Fill, the copies and the triangle indices rely on it, so it may advance only after they
 * are done.
 */
namespace Quorvex.Game;

/// <summary>Makes one mesh of many.</summary>
public static class KSMeshCombineUtility
{
    /// <param name="m_Mesh">A part; without one it is passed over.</param>
    /// <param name="m_SubMeshIndex">Which of its triangles are taken.</param>
    /// <param name="m_Transform">From the part's space into that of the whole.</param>
    public readonly record struct MeshInstance(Mesh? m_Mesh, int m_SubMeshIndex, Matrix4x4 m_Transform);

    /// <summary>What a part lacks stays zero.</summary>
    public static Mesh Combine(IEnumerable<MeshInstance> parts)
    {
        var found = parts.Where(part => part.m_Mesh is not null).ToArray();
        // The full vertices of a mesh are counted and copied for each part, even if only one
        // submesh is taken.
        var total = found.Sum(part => part.m_Mesh!.Vertices.Length);
        var (vertices, normals, tangents) = (new Vector3[total], new Vector3[total], new Vector4[total]);
        var (coordinates, coordinates2, colours) = (new Vector2[total], new Vector2[total], new Color[total]);
        var triangles = new List<int>();
        var first = 0;
        foreach (var part in found)
        {
            var (mesh, place) = (part.m_Mesh!, part.m_Transform);
            // The inverse transpose keeps normals upright under uneven scale. Stretched by 2 along
            // X, the normal (1, 1, 0) becomes (0.5, 1, 0) before it is normalized. A matrix
            // without an inverse is used as it is.
            var turn = Matrix4x4.Invert(place, out var inverse) ? Matrix4x4.Transpose(inverse) : place;
            Fill(vertices, mesh.Vertices, point => Vector3.Transform(point, place));
            Fill(normals, mesh.Normals, normal => Turned(normal, turn));
            Fill(tangents, mesh.Tangents, tangent => new(Turned(new(tangent.X, tangent.Y, tangent.Z), turn), tangent.W));
            mesh.TextureCoordinates.CopyTo(coordinates, first);
            mesh.TextureCoordinates2.CopyTo(coordinates2, first);
            mesh.Colors.CopyTo(colours, first);
            // Indices count from the part's own start: after a part of 4 vertices, corner 2 of the
            // next becomes 6.
            foreach (var corner in mesh.GetTriangles(part.m_SubMeshIndex))
                triangles.Add(corner + first);
            first += mesh.Vertices.Length;
        }
        var whole = new Mesh
        {
            Name = "Combined Mesh",
            Vertices = vertices,
            Normals = normals,
            Tangents = tangents,
            TextureCoordinates = coordinates,
            TextureCoordinates2 = coordinates2,
            Colors = colours,
        };
        whole.SetTriangles([.. triangles]);
        return whole;

        void Fill<T>(T[] to, T[] from, Func<T, T> change)
        {
            for (var i = 0; i < from.Length; i++)
                to[first + i] = change(from[i]);
        }
    }

    /// <summary>
    /// A zero vector is returned as it is, because normalizing it would give NaN.
    /// </summary>
    private static Vector3 Turned(Vector3 direction, in Matrix4x4 turn) =>
        Vector3.TransformNormal(direction, turn) is var turned && turned == Vector3.Zero ? turned : Vector3.Normalize(turned);
}
