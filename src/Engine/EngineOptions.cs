namespace Quorvex;

public sealed record EngineOptions
{
    /// <summary>Title, data folder, profile and content.</summary>
    public PlatformOptions Platform { get; init; } = new();

    public ITimeSource? Clock { get; init; }

    /// <summary>Window size in pixels.</summary>
    public (int Width, int Height) Size { get; init; } = (720, 1280);
}
