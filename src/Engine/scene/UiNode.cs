using System.Numerics;

namespace Quorvex;

/// <summary>A node with a rectangle.</summary>
public class UiNode : Node
{
    public Vector2 Size { get; set; }
}
