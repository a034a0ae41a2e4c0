namespace Quorvex;

/// <summary>What a camera has drawn, or a picture to work in, for image effects.</summary>
public sealed class CameraImage
{
    internal CameraImage(RenderTarget target) => Target = target;

    public int Width => Target.Width;
    public int Height => Target.Height;

    internal RenderTarget Target { get; }
}
