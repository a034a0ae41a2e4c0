/*
 * Draws the meshes of all active renderers in passes, and keeps their triangles on the graphics
 * card between frames. Draw takes either the solid parts or the blended ones, and Load uploads a
 * mesh when it is new or its version has changed. The solid pass ends by unloading what has long
 * not been drawn, so without that pass nothing would be forgotten. AddTo works apart from this and
 * only reports the screen areas that the meshes cover.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>Draws the scene's own meshes. Solid ones go below the figures, the others above.</summary>
internal sealed class MeshPainter(ArtFolder art) : IDisposable
{
    /// <summary>Meshes that were not drawn for so many frames leave the graphics card.</summary>
    private const int KeptFrames = 120;

    /// <summary>
    /// Parts holds the chunks of each submesh, by submesh first; Version is the mesh's at the time
    /// of upload.
    /// </summary>
    private sealed record Loaded(int Version, GpuMesh[][] Parts)
    {
        public long LastFrame { get; set; }
    }

    private readonly ShaderProgram shader = new(art, "mesh", "mesh");
    private readonly Texture white = White();
    /// <summary>
    /// Keyed by the mesh object, so renderers that share a mesh share one upload.
    /// </summary>
    private readonly Dictionary<Mesh, Loaded> meshes = [];

    public void Draw(Quorvex.Camera camera, WorldView view, bool isSolid)
    {
        // With no renderers left but meshes still loaded it goes on, so that Forget can unload
        // them.
        if (MeshRenderer.All.Count == 0 && meshes.Count == 0)
            return;
        Gpu.Begin();
        shader.Use();
        shader.Set("viewProjection", view.ViewProjection);
        // The shader wants the direction towards the light, hence the minus; without a light the
        // palette's sun serves, in white.
        shader.Set("toLight", Light.Current is { } light ? -light.Node.Forward : art.Palette.Sun);
        shader.Set("light", Light.Current?.Color.ToVector() ?? Vector4.One);
        if (isSolid)
            Rlgl.EnableDepthTest();
        foreach (var renderer in MeshRenderer.All)
            if (camera.Shows(renderer.Node) && renderer.Node.Get<MeshFilter>()?.Mesh is { } mesh)
                Draw(renderer, mesh, isSolid);
        Gpu.Begin();
        if (isSolid)
            Forget();
    }

    /// <summary>Notes where there are some: each frame may show them in another light.</summary>
    public static void AddTo(ChangedAreas changes, Quorvex.Camera camera, WorldView view)
    {
        foreach (var renderer in MeshRenderer.All)
            if (camera.Shows(renderer.Node) && renderer.Node.Get<MeshFilter>()?.Mesh is { } mesh)
            {
                // Starts inside out, so that the first corner replaces both ends.
                Vector2 low = new(float.MaxValue), high = new(float.MinValue);
                foreach (var corner in mesh.Vertices)
                {
                    var pixel = view.ToScreen(Vector3.Transform(corner, renderer.Node.ToWorld));
                    (low, high) = (Vector2.Min(low, pixel), Vector2.Max(high, pixel));
                }
                // The view counts Y from the top, the area from the bottom: at a height of 1080,
                // corners from 200 to 300 give an area that starts at 780 and is 100 high. The
                // frame number makes the entry differ each frame, even when nothing has moved.
                changes.Add(new(low.X, view.Height - high.Y, high.X - low.X, high.Y - low.Y), (ulong)Clock.Frame);
            }
    }

    public void Dispose()
    {
        foreach (var loaded in meshes.Values)
            Unload(loaded);
        shader.Dispose();
        white.Destroy();
    }

    private void Draw(MeshRenderer renderer, Mesh mesh, bool isSolid)
    {
        var materials = renderer.SharedMaterials;
        var parts = Load(mesh).Parts;
        for (var i = 0; i < parts.Length; i++)
        {
            // Without materials the part counts as solid, with a white tint and the white texture.
            var material = materials.Length == 0 ? null : materials[Math.Min(i, materials.Length - 1)];
            var kind = material?.Shader ?? "";
            var adds = kind.EndsWith("add", StringComparison.OrdinalIgnoreCase);
            // Each part is drawn in just one of the two passes: a name ending in "add" or "alpha"
            // is skipped when isSolid is true, any other name when it is false.
            if (isSolid == (adds || kind.EndsWith("alpha", StringComparison.OrdinalIgnoreCase)))
                continue;
            Gpu.Blend(isSolid ? null : BlendMode.AlphaPremultiply);
            shader.Set("place", renderer.Node.ToWorld);
            shader.Set("adds", adds ? 1f : 0);
            shader.Set("tint", material?.Has("_TintColor") == true ? material.GetVector("_TintColor") : Vector4.One);
            var scale = material?.GetTextureScale("_MainTex") ?? Vector2.One;
            var offset = material?.GetTextureOffset("_MainTex") ?? Vector2.Zero;
            shader.Set("part", new Vector4(scale, offset.X, offset.Y));
            shader.Set("texture0", 0, CanvasRenderer.Prepare(material?.GetTexture("_MainTex") ?? white));
            foreach (var chunk in parts[i])
                chunk.Draw();
        }
    }

    private Loaded Load(Mesh mesh)
    {
        // The version rises only when an array is assigned or the mesh is cleared or
        // repartitioned; writing into an array in place is not noticed here. The old chunks are
        // disposed of before their entry is replaced, as nothing else refers to them.
        if (!meshes.TryGetValue(mesh, out var loaded) || loaded.Version != mesh.Version)
        {
            if (loaded is not null)
                Unload(loaded);
            var parts = new GpuMesh[mesh.SubMeshCount][];
            for (var i = 0; i < parts.Length; i++)
                parts[i] = [.. MeshSplitter.Split(mesh, i)];
            meshes[mesh] = loaded = new(mesh.Version, parts);
        }
        // Stamped on every use, also when the pass then skips all parts, so a visible mesh stays
        // loaded.
        loaded.LastFrame = Clock.Frame;
        return loaded;
    }

    private void Forget()
    {
        // A mesh last used in frame 100 goes in frame 221. Removing entries while looping over a
        // Dictionary is allowed in modern .NET.
        foreach (var (mesh, loaded) in meshes)
            if (Clock.Frame - loaded.LastFrame > KeptFrames)
            {
                Unload(loaded);
                meshes.Remove(mesh);
            }
    }

    private static void Unload(Loaded loaded)
    {
        foreach (var part in loaded.Parts)
            foreach (var chunk in part)
                chunk.Dispose();
    }

    private static Texture White() => new(1, 1) { [0, 0] = Quorvex.Color.White };
}
