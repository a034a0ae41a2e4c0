namespace Quorvex;

public sealed record EngineOptions
{
    /// <summary>Data folder, profile and content. Without it nothing is read or stored, as in most tests.</summary>
    public PlatformOptions? Platform { get; init; }

    /// <summary>Where time comes from: the system's clock with a display, else one that moves only with the frames.</summary>
    public ITimeSource? Clock { get; init; }

    /// <summary>Window size in pixels.</summary>
    public (int Width, int Height) Size { get; init; } = (720, 1280);
}
