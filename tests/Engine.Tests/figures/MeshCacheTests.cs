using Quorvex;

namespace Engine.Tests;

public sealed class MeshCacheTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Meshes_are_kept_until_their_sources_change()
    {
        var file = Path.Combine(folder, "meshes");
        var mesh = new MeshData([new PackedVertex(new ShapeCorner { Position = new(1, 2, 3), Part = 4 })], [0, 0, 0]);
        var first = MeshCache.Open(file);
        first.Get("post", "print 1", () => [mesh]);
        first.Save(file);

        var second = MeshCache.Open(file);
        var kept = Assert.Single(second.Get("post", "print 1", () => throw new InvalidOperationException("built again")));
        Assert.Equal(mesh.Vertices, kept.Vertices);
        Assert.Equal(mesh.Indices, kept.Indices);
        Assert.Empty(MeshCache.Open(file).Get("post", "print 2", () => []));

        File.WriteAllBytes(file, File.ReadAllBytes(file)[..^5]);
        Assert.Empty(MeshCache.Open(file).Get("post", "print 1", () => []));
    }
}
