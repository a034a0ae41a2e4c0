/*
 * Projects the bounding boxes of a target's active renderers onto the screen, joins them into one
 * rectangle, and lays a copy of the template over it, placed for the moment of the call.
 */
namespace Quorvex.Game;

/// <summary>Frames on the screen what stands in the world.</summary>
internal static class UnitMark
{
    /// <summary>Null for an object without visible parts.</summary>
    public static UiNode? Create(UiNode parent, UiNode template, Node target)
    {
        if (QXBattle.Instance is not { Camera: { } camera })
            return null;
        Rect? frame = null;
        foreach (var part in target.GetAllBelow<Renderer>())
            if (part.IsActive)
                frame = Grow(frame, part.Bounds, camera);
        // With no active renderer the frame is still null, and nothing is instantiated.
        if (frame is not { } pixels || !parent.FromScreen(new(pixels.X, pixels.Y), out var min) || !parent.FromScreen(new(pixels.Right, pixels.Top), out var max))
            return null;
        var mark = (UiNode)template.Instantiate(parent);
        mark.AnchorMin = mark.AnchorMax = parent.Pivot;
        (mark.Position, mark.Size) = (new((min + max) / 2, 0), max - min);
        return mark;
    }

    /// <summary>The rectangle with all eight corners of a box of the world in it.</summary>
    private static Rect Grow(Rect? frame, (Vector3 Min, Vector3 Max) box, Camera camera)
    {
        for (var corner = 0; corner < 8; corner++)
        {
            // Bits 0, 1 and 2 of the corner pick Max over Min for X, Y and Z: corner 5 is Max.X,
            // Min.Y, Max.Z.
            camera.ToScreen(new((corner & 1) == 0 ? box.Min.X : box.Max.X, (corner & 2) == 0 ? box.Min.Y : box.Max.Y, (corner & 4) == 0 ? box.Min.Z : box.Max.Z), out var pixel);
            // The first pixel starts an empty rectangle at itself, so that the screen's origin
            // does not stretch the frame.
            var now = frame ?? new(pixel.X, pixel.Y, 0, 0);
            var (low, high) = (Vector2.Min(pixel, new(now.X, now.Y)), Vector2.Max(pixel, new(now.Right, now.Top)));
            frame = new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        }
        return frame!.Value;
    }
}
