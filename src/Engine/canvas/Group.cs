namespace Quorvex;

/// <summary>Fades and locks all that stands on its node and below.</summary>
public sealed class Group : Component
{
    /// <summary>Multiplies down the tree.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Off makes all controls below non-interactable.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off lets taps through.</summary>
    public bool Blocks { get; set; } = true;
}
