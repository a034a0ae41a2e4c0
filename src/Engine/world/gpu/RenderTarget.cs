using Raylib_cs;

namespace Quorvex;

/// <summary>
/// A picture to draw into. Its rows run upwards. With several samples a pixel, or when asked for, it has depth.
/// </summary>
internal sealed unsafe class RenderTarget : IDisposable
{
    private readonly RenderTexture2D target;
    private readonly uint sampled, sampledColour;

    public RenderTarget(int width, int height, int samples = 1, bool hasDepth = false)
    {
        Texture2D texture = new()
        {
            Id = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1),
            Width = width,
            Height = height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        target = new() { Id = Rlgl.LoadFramebuffer(), Texture = texture };
        Rlgl.FramebufferAttach(target.Id, texture.Id, FramebufferAttachType.ColorChannel0,
            FramebufferAttachTextureType.Texture2D, 0);
        HasDepth = hasDepth;
        if (hasDepth && samples == 1)
            Rlgl.FramebufferAttach(target.Id, Rlgl.LoadTextureDepth(width, height, true), FramebufferAttachType.Depth,
                FramebufferAttachTextureType.Renderbuffer, 0);
        if (samples > 1)
            (sampled, sampledColour) = Gl.LoadFramebuffer(width, height, samples);
    }

    public int Width => target.Texture.Width;
    public int Height => target.Texture.Height;
    public bool HasDepth { get; }
    public Texture2D Texture => target.Texture;

    public void Begin()
    {
        Resume();
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Begins with what the screen shows, none of it transparent.</summary>
    public void BeginWithScreen()
    {
        Gl.CopyArea(0, target.Id, 0, 0, Width, Height, 0, 0);
        Resume();
        Rlgl.ColorMask(false, false, false, true);
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
    }

    /// <summary>Goes on with what was drawn before.</summary>
    public void Resume()
    {
        Raylib.BeginTextureMode(target);
        if (sampled != 0)
            Rlgl.EnableFramebuffer(sampled);
    }

    /// <summary>Its texture does not show yet what has been drawn with several samples.</summary>
    public static void Pause() => Raylib.EndTextureMode();

    public void End()
    {
        Rlgl.DrawRenderBatchActive();
        if (sampled != 0)
            Gl.CopyArea(sampled, target.Id, 0, 0, Width, Height, 0, 0);
        Raylib.EndTextureMode();
    }

    /// <summary>Between drawings. The area counts from the lower left corner.</summary>
    public void CopyTo(RenderTarget other, int x, int y, int width, int height, int toX, int toY)
    {
        Gl.CopyArea(sampled != 0 ? sampled : target.Id, other.target.Id, x, y, width, height, toX, toY);
        Rlgl.DisableFramebuffer();
    }

    /// <summary>Fills the window with it.</summary>
    public void Show()
    {
        Gl.CopyArea(target.Id, 0, 0, 0, Width, Height, 0, 0);
        Rlgl.DisableFramebuffer();
    }

    /// <summary>Ends a picture that will not change any more. The caller unloads the texture.</summary>
    public Texture2D Finish()
    {
        End();
        UnloadFramebuffers();
        return Texture;
    }

    public void Dispose()
    {
        UnloadFramebuffers();
        Rlgl.UnloadTexture(target.Texture.Id);
    }

    private void UnloadFramebuffers()
    {
        if (sampled != 0)
            Gl.UnloadFramebuffer(sampled, sampledColour);
        Rlgl.UnloadFramebuffer(target.Id);
    }
}
