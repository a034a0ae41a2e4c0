namespace Quorvex;

/// <summary>
/// Lays the rectangles below its node into the world, in the node's units: x to the right, y up. They are drawn on the
/// ground, below the figures, and take no taps.
/// </summary>
public sealed class WorldCanvas : Component
{
    /// <summary>At which pictures are baked.</summary>
    internal const float PixelsPerUnit = 48;

    internal static List<WorldCanvas> All { get; } = [];

    protected override void OnActivated() => All.Add(this);

    protected override void OnDeactivated() => All.Remove(this);
}
