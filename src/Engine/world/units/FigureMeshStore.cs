namespace Quorvex;

internal enum MeshDetail { Close, Battle, Shadow }

/// <summary>The meshes of the figures on the graphics card, brought there when first drawn.</summary>
internal sealed class FigureMeshStore : IDisposable
{
    private readonly Dictionary<(FigureModel, MeshDetail), GpuMesh> meshes = [];

    public GpuMesh Get(FigureModel figure, MeshDetail detail)
    {
        if (!meshes.TryGetValue((figure, detail), out var mesh))
            meshes[(figure, detail)] = mesh = GpuMesh.Load(detail switch
            {
                MeshDetail.Close => figure.Meshes.Close,
                MeshDetail.Battle => figure.Meshes.Battle,
                _ => figure.Meshes.Shadow,
            });
        return mesh;
    }

    public void Dispose() => Clear();

    /// <summary>Frees the graphics card of all of them.</summary>
    public void Clear()
    {
        foreach (var mesh in meshes.Values)
            mesh.Dispose();
        meshes.Clear();
    }
}
