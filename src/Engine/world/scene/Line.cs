using System.Numerics;

namespace Quorvex;

/// <summary>
/// A line between two points of the world. Its material gives "_MainTex" and "_TintColor"; without a texture it is a beam
/// of light.
/// </summary>
public sealed class Line : Renderer
{
    internal static List<Line> All { get; } = [];

    public Vector3 Start { get; set; }
    public Vector3 End { get; set; }

    /// <summary>In units of the world.</summary>
    public float Width { get; set; } = .2f;

    public override (Vector3 Min, Vector3 Max) Bounds => (Vector3.Min(Start, End), Vector3.Max(Start, End));

    protected override void OnActivated() => All.Add(this);

    protected override void OnDeactivated() => All.Remove(this);
}
