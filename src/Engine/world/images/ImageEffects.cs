using Raylib_cs;

namespace Quorvex;

/// <summary>
/// Draws whole images through materials. The shader of such a material is a file of the art folder that gets the image as
/// "texture0" and the number of the pass as "pass".
/// </summary>
public static class ImageEffects
{
    private const int OpenGl33 = 40;

    /// <summary>Images that wait for their next use. Those of a former window size are the first to go.</summary>
    private const int MostFree = 4;

    private static readonly Dictionary<string, ShaderProgram> Shaders = [];
    private static readonly List<CameraImage> Free = [];
    private static WorldRenderer? owner;

    /// <summary>Without a window there are no images.</summary>
    public static bool IsSupported => WorldRenderer.Current is not null;

    public static bool HasDepthImages => IsSupported;
    public static bool HasHalfFloatImages => IsSupported;
    public static bool HasComputeShaders => false;

    /// <summary>What shaders can do; 50 has all that is known.</summary>
    public static int ShaderLevel => IsSupported ? OpenGl33 : 0;

    public static bool HasShader(string shader) => IsSupported && World.Art.Has($"shaders/{shader}.frag");

    /// <summary>An image to work in. Give it back in the same frame.</summary>
    public static CameraImage Take(int width, int height) => Take(width, height, hasDepth: false);

    /// <summary>Scenes that are drawn into it need depth.</summary>
    internal static CameraImage Take(int width, int height, bool hasDepth)
    {
        FollowWindow();
        var at = Free.FindIndex(image => image.Width == width && image.Height == height && image.Target.HasDepth == hasDepth);
        if (at < 0)
            return new(new RenderTarget(width, height, hasDepth: hasDepth));
        var found = Free[at];
        Free.RemoveAt(at);
        return found;
    }

    public static void Release(CameraImage image)
    {
        Free.Add(image);
        if (Free.Count <= MostFree)
            return;
        Free[0].Target.Dispose();
        Free.RemoveAt(0);
    }

    /// <summary>Fills one image with another, as it is or through a pass of a material.</summary>
    public static void Draw(CameraImage source, CameraImage target, Material? material = null, int pass = 0)
    {
        target.Target.Begin();
        Fill(source, material, pass);
        target.Target.End();
    }

    /// <summary>Puts an image on the screen.</summary>
    internal static void Show(CameraImage source) => Fill(source, null, 0);

    private static void Fill(CameraImage source, Material? material, int pass)
    {
        FollowWindow();
        var shader = Find(material?.Shader ?? "image-copy");
        Gpu.Begin();
        shader.Use();
        shader.Set("pass", (float)pass);
        if (material is not null)
            foreach (var (name, value) in material.Values)
                shader.Set(name, value);
        shader.Set("texture0", 0, source.Target.Texture.Id);
        shader.Fill();
        Gpu.End();
    }

    private static ShaderProgram Find(string name)
    {
        if (!Shaders.TryGetValue(name, out var shader))
            Shaders.Add(name, shader = new ShaderProgram(World.Art, "screen", name));
        return shader;
    }

    /// <summary>What belonged to another window went with it.</summary>
    private static void FollowWindow()
    {
        if (owner == WorldRenderer.Current)
            return;
        owner = WorldRenderer.Current;
        Shaders.Clear();
        Free.Clear();
    }
}
