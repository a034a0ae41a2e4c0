namespace Quorvex;

/// <summary>What a camera has drawn, or a picture to work in, for image effects.</summary>
public sealed class CameraImage
{
    internal CameraImage(RenderTarget target) => Target = target;

    public int Width => Target.Width;
    public int Height => Target.Height;

    /// <summary>A picture of its own, which stays when the camera draws on.</summary>
    public Texture ToTexture() => new Texture(Target.Texture.Id, Width, Height, upsideDown: true).ReadBack();

    internal RenderTarget Target { get; }
}
