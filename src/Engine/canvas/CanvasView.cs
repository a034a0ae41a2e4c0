using System.Numerics;

namespace Quorvex;

/// <summary>Walks the canvases from back to front: to draw them, and the other way round to find what a finger touches.</summary>
internal sealed class CanvasView
{
    private const float Everywhere = 1e5f;

    private readonly DrawList list = new();
    private readonly RasterCache cache;
    private readonly Painter painter;
    private bool isAhead;

    /// <param name="cache">Holds the pictures that graphics ask for.</param>
    public CanvasView(RasterCache cache) => (this.cache, painter) = (cache, new Painter(list, cache));

    /// <summary>The window's.</summary>
    public static CanvasView? Current { get; set; }

    /// <summary>What is to be drawn now. No picture is missing: new ones are baked first.</summary>
    public DrawList Collect()
    {
        LayoutTree.Settle();
        cache.NextFrame();
        do
        {
            list.Clear(new Rect(0, 0, Canvas.Window.X, Canvas.Window.Y));
            foreach (var canvas in Canvas.All)
                if (canvas.Node is UiNode root)
                    Draw(root, Matrix4x4.Identity, Canvas.RootSize, Vector2.Zero, 1, canvas.Scale);
        }
        while (cache.Bake());
        list.Finish();
        return list;
    }

    /// <summary>Whether all pictures are there that the next frame shows. Other threads paint what is missing.</summary>
    public bool IsPainted()
    {
        cache.IsAhead = true;
        Collect();
        cache.IsAhead = false;
        return !cache.IsMissing;
    }

    /// <summary>What a canvas in the world shows, in its own pixels.</summary>
    public DrawList Collect(WorldCanvas canvas)
    {
        var toPixels = Matrix4x4.CreateScale(WorldCanvas.PixelsPerUnit);
        do
        {
            list.Clear(new Rect(-Everywhere, -Everywhere, 2 * Everywhere, 2 * Everywhere));
            foreach (var child in canvas.Node.Children)
                if (child is UiNode { Active: true } root)
                    Draw(root, toPixels, Vector2.Zero, Vector2.Zero, 1, WorldCanvas.PixelsPerUnit);
        }
        while (cache.Bake());
        list.Finish();
        return list;
    }

    /// <summary>Has other threads paint what a node will show, with all that is still hidden in it.</summary>
    public void Expect(UiNode node, float scale)
    {
        var parent = node.Parent as UiNode;
        list.Clear(new Rect(0, 0, Canvas.Window.X, Canvas.Window.Y));
        cache.IsAhead = isAhead = true;
        try
        {
            Draw(node, parent?.ToWorld ?? Matrix4x4.Identity, parent?.Size ?? Canvas.RootSize, parent?.Pivot ?? default, 1, scale);
        }
        finally
        {
            cache.IsAhead = isAhead = false;
        }
    }

    /// <summary>The topmost graphic that takes taps at a window pixel, counted from the bottom left.</summary>
    public static Graphic? Hit(Vector2 pixel)
    {
        LayoutTree.Settle();
        for (var i = Canvas.All.Count - 1; i >= 0; i--)
            if (Canvas.All[i].Node is UiNode root && Hit(root, pixel, Matrix4x4.Identity, Canvas.RootSize, Vector2.Zero) is { } hit)
                return hit;
        return null;
    }

    private void Draw(UiNode node, in Matrix4x4 parentToWindow, Vector2 parentSize, Vector2 parentPivot, float alpha, float scale)
    {
        var toWindow = node.ToParent(parentSize, parentPivot) * parentToWindow;
        var size = node.SizeIn(parentSize);
        var box = new Rect(-node.Pivot.X * size.X, -node.Pivot.Y * size.Y, size.X, size.Y);
        IMaterialModifier? modifier = null;
        Control? control = null;
        foreach (var component in node.Components)
            if (component is Group { Enabled: true } group)
                alpha *= group.Alpha;
            else if (component is IMaterialModifier { } other && component.Enabled)
                modifier = other;
            else if (component is Control { Enabled: true } own)
                control = own;
        if (alpha <= 0 && !isAhead)
            return;

        var inner = toWindow;
        control?.Prepare();
        if (control is { Depth: not 0 })
        {
            toWindow = control.Squeezed(box) * toWindow;
            inner = control.Sunk * toWindow;
        }
        var flat = UiNode.Flatten(toWindow);
        DrawComponents(node, box, flat, UiNode.Flatten(inner), modifier, alpha, scale);
        var (clip, soft) = (list.Clip, list.Soft);
        CutOff(node, box, flat);
        var isAside = !isAhead && list.Clip is { Width: 0 } or { Height: 0 };
        if (!isAside || cache.Frame % RasterCache.UsedFrames == 0) // its pictures are there when one turns to it
        {
            var before = cache.IsAhead;
            cache.IsAhead |= isAside;
            foreach (var child in node.Children)
                if (child is UiNode below && (below.Active || isAhead) && !IsRoot(below))
                    Draw(below, inner, size, node.Pivot, alpha, scale);
            cache.IsAhead = before;
        }
        (list.Clip, list.Soft) = (clip, soft);
    }

    /// <param name="flat">Where the node's face stands in the window.</param>
    /// <param name="sunk">Where all else on the node stands: a pressed control takes it down.</param>
    private void DrawComponents(
        UiNode node, Rect box, in Matrix3x2 flat, in Matrix3x2 sunk, IMaterialModifier? modifier, float alpha, float scale)
    {
        foreach (var component in node.Components)
        {
            if (!component.Enabled)
                continue;
            if (component is Graphic graphic)
            {
                var material = modifier is null ? graphic.Material : modifier.GetModifiedMaterial(graphic.Material);
                var place = graphic is Image ? flat : sunk;
                painter.Enter(place, graphic.Sharpness(place, scale, cache.Frame), alpha, material);
                graphic.Draw(painter, box);
            }
            else if (component is Particles particles)
            {
                painter.Enter(flat, scale, alpha);
                particles.Draw(painter);
            }
        }
    }

    /// <summary>Lets the children be seen only inside the node, where a component says so.</summary>
    private void CutOff(UiNode node, Rect box, in Matrix3x2 flat)
    {
        var cuts = false;
        foreach (var component in node.Components)
            cuts |= component is { Cuts: true, Enabled: true };
        if (!cuts)
            return;
        var window = box.Transform(flat);
        list.Clip = list.Clip.Cut(window);
        if (node.Get<ScrollView>() is { Enabled: true } view)
            list.Soft = new(window, view.Hidden * (window.Width / MathF.Max(1, box.Width)));
    }

    private static Graphic? Hit(UiNode node, Vector2 pixel, in Matrix4x4 parentToWindow, Vector2 parentSize, Vector2 parentPivot)
    {
        var toWindow = node.ToParent(parentSize, parentPivot) * parentToWindow;
        var size = node.SizeIn(parentSize);
        var box = new Rect(-node.Pivot.X * size.X, -node.Pivot.Y * size.Y, size.X, size.Y);
        if (!Matrix3x2.Invert(UiNode.Flatten(toWindow), out var toNode))
            return null;
        var point = Vector2.Transform(pixel, toNode);
        var (isInside, isCut) = (box.Contains(point), false);
        foreach (var component in node.Components)
        {
            if (component is Group { Enabled: true, Blocks: false })
                return null;
            isCut |= component is { Cuts: true, Enabled: true } && !isInside;
        }

        for (var i = isCut ? -1 : node.Children.Count - 1; i >= 0; i--)
            if (node.Children[i] is UiNode { Active: true } below && !IsRoot(below) && Hit(below, pixel, toWindow, size, node.Pivot) is { } hit)
                return hit;
        for (var i = isInside ? node.Components.Count - 1 : -1; i >= 0; i--)
            if (node.Components[i] is Graphic { Enabled: true, Raycast: true } graphic && graphic.Contains(point))
                return graphic;
        return null;
    }

    // A canvas inside another is drawn in its own order.
    private static bool IsRoot(UiNode node)
    {
        foreach (var component in node.Components)
            if (component is Canvas { Enabled: true })
                return true;
        return false;
    }
}
