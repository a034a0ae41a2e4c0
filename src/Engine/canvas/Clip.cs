namespace Quorvex;

/// <summary>Cuts the children off at the node's rectangle, for the eye and for taps.</summary>
public sealed class Clip : Component
{
    internal override bool Cuts => true;
}
