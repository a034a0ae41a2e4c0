namespace Quorvex;

/// <summary>
/// Shines along its node's forward axis on meshes. Figures and stages keep the light that their art was made for.
/// </summary>
public sealed class Light : Component
{
    private static readonly List<Light> Shining = [];

    public Color Color { get; set; } = Color.White;

    internal static Light? Current => Shining.Count > 0 ? Shining[0] : null;

    protected override void OnActivated() => Shining.Add(this);

    protected override void OnDeactivated() => Shining.Remove(this);
}
