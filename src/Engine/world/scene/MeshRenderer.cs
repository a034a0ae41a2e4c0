using System.Numerics;

namespace Quorvex;

/// <summary>
/// Draws the mesh of the filter beside it, each part with its material; the last one serves all further parts. A shader
/// whose name ends with "add" adds light, one that ends with "alpha" lets things shine through.
/// </summary>
public sealed class MeshRenderer : Renderer
{
    internal static List<MeshRenderer> All { get; } = [];

    public override (Vector3 Min, Vector3 Max) Bounds
    {
        get
        {
            if (Node.Get<MeshFilter>()?.Mesh is not { Vertices.Length: > 0 } mesh)
                return base.Bounds;
            var place = Node.ToWorld;
            var corners = mesh.Vertices.Select(corner => Vector3.Transform(corner, place));
            return (corners.Aggregate(Vector3.Min), corners.Aggregate(Vector3.Max));
        }
    }

    protected override void OnActivated() => All.Add(this);

    protected override void OnDeactivated() => All.Remove(this);
}
