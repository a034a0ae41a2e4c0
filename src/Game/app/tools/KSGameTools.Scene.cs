namespace Quorvex.Game;

public static partial class KSGameTools
{
    /// <summary>Puts a node into a parent's middle, unturned, in its natural size and on the parent's layer.</summary>
    public static void LocateParent(this Node self, Node? parent)
    {
        self.SetParent(parent);
        if (parent is not null) self.SetLayer(parent.Layer);
        (self.LocalPosition, self.LocalRotation, self.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
    }

    public static void DestroyChildren(this Node self)
    {
        while (self.Children.Count > 0)
            self.Children[^1].Destroy();
    }

    /// <summary>Where a rectangle stands, seen from another one; zero when it is gone.</summary>
    public static Vector2 GetRelativePosition(UiNode? fromRect, UiNode toParent) =>
        fromRect.Live() is { WorldPosition: var pixel } && toParent.FromScreen(new(pixel.X, pixel.Y), out var point) ? point : default;
}
