using System.Numerics;

namespace Quorvex;

/// <summary>Using a program as its user would, without a window. Places are window pixels from the bottom left.</summary>
public sealed partial class Engine
{
    /// <summary>Taps the middle of a node; for the path see <see cref="Scene.Find"/>.</summary>
    /// <exception cref="InvalidOperationException">It cannot be seen or touched; the message names what is in the way.</exception>
    public void Tap(string path) => Tap(Reach(path));

    public void Tap(Vector2 place)
    {
        (Input.Pointer, Input.IsDown) = (place, true);
        Step();
        Input.IsDown = false;
        Step();
    }

    /// <summary>Presses, moves evenly for some time and lets go.</summary>
    public void Drag(Vector2 from, Vector2 to, double seconds = 0.3)
    {
        const double frame = 1 / 60.0;
        (Input.Pointer, Input.IsDown) = (from, true);
        Step(frame);
        for (var time = frame; time < seconds + frame / 2; time += frame)
        {
            Input.Pointer = Vector2.Lerp(from, to, (float)Math.Min(1, time / seconds));
            Step(frame);
        }
        Input.IsDown = false;
        Step(frame);
    }

    /// <summary>Drags from the middle of one node to that of another.</summary>
    public void Drag(string from, string to, double seconds = 0.3) => Drag(Reach(from), Middle(from: to), seconds);

    public void Key(Key key)
    {
        Input.Keys.Add(key);
        Step();
    }

    /// <summary>Types letters into the input that has the focus.</summary>
    public void Type(string text)
    {
        Input.Text = text;
        Step();
    }

    /// <summary>Turns the wheel over a place.</summary>
    public void Wheel(Vector2 place, float notches)
    {
        (Input.Pointer, Input.Wheel) = (place, notches);
        Step();
    }

    /// <summary>Whether a tap on its middle arrives there.</summary>
    public static bool IsInReach(UiNode node) => IsBelow(node, CanvasView.Hit(node.WorldRect.Center)?.Node);

    /// <summary>Why a tap on a node does not arrive there; null when it does.</summary>
    public string? Hindrance(string path)
    {
        if (Scene.Find(Scenes, path) is not UiNode node) return $"{path} is not shown";
        var hit = CanvasView.Hit(node.WorldRect.Center)?.Node;
        return IsBelow(node, hit) ? null : hit is null ? $"nothing at {path} takes taps" : $"{path} lies behind {PathOf(hit)}";
    }

    private Vector2 Middle(string from) => Scene.Find(Scenes, from) is UiNode node ? node.WorldRect.Center
        : throw new InvalidOperationException($"{from} is not shown\n{Dump()}");

    private Vector2 Reach(string path)
    {
        var middle = Middle(path);
        return Hindrance(path) is { } hindrance ? throw new InvalidOperationException(hindrance) : middle;
    }

    private static bool IsBelow(Node? node, Node? inner)
    {
        while (inner is not null && inner != node)
            inner = inner.Parent;
        return inner is not null;
    }

    private static string PathOf(Node node) => node.Parent is null ? node.Name : $"{PathOf(node.Parent)}/{node.Name}";
}
