namespace Quorvex;

enum MeshDetail { Close, Battle, Shadow }

/// The meshes of the figures on the graphics card, brought there when first drawn.
sealed class FigureMeshStore : IDisposable
{
    readonly Dictionary<(FigureModel, MeshDetail), GpuMesh> meshes = [];

    public GpuMesh Get(FigureModel figure, MeshDetail detail)
    {
        if (!meshes.TryGetValue((figure, detail), out GpuMesh? mesh))
            meshes[(figure, detail)] = mesh = new GpuMesh(detail switch
            {
                MeshDetail.Close => figure.Meshes.Close,
                MeshDetail.Battle => figure.Meshes.Battle,
                _ => figure.Meshes.Shadow,
            });
        return mesh;
    }

    public void Dispose()
    {
        foreach (GpuMesh mesh in meshes.Values)
            mesh.Dispose();
        meshes.Clear();
    }
}
