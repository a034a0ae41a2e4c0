using System.Numerics;

namespace Quorvex;

/// <summary>The island that a battle stands on.</summary>
public sealed class Stage : Component
{
    private static readonly List<Stage> Shown = [];

    /// <summary>The file of the art folder's stages that describes it.</summary>
    public string Island { get; set; } = "island";

    /// <summary>Places, by x and z, that get a plot of stone. Set them before it is first drawn.</summary>
    public IReadOnlyList<Vector2> Plots { get; set; } = [];

    internal static Stage? Current => Shown.Count > 0 ? Shown[^1] : null;

    protected override void OnActivated() => Shown.Add(this);

    protected override void OnDeactivated() => Shown.Remove(this);
}
