using System.Globalization;
using System.Text;

namespace Quorvex;

/// <summary>Driving a program without a window, as tests do.</summary>
public sealed partial class Engine
{
    /// <summary>An engine without window and sound, whose time moves by <see cref="Step"/>.</summary>
    public static Engine Headless(EngineOptions? options = null)
    {
        options ??= new();
        OpenFiles(options);
        return new(options, null);
    }

    /// <summary>Frames until something has happened; fails after a number of seconds.</summary>
    /// <exception cref="TimeoutException">It has not; the message shows the scenes as they are.</exception>
    public void Until(Func<bool> condition, double limit = 10, double step = 1 / 60.0)
    {
        for (var left = limit; !condition(); left -= step)
        {
            if (left <= 0)
                throw new TimeoutException($"nothing came within {limit} s\n{Dump()}");
            Step(step);
        }
    }

    /// <summary>
    /// What an input holds, else what the first label at or below a node says; null when there is none. For the path see
    /// <see cref="Scene.Find"/>.
    /// </summary>
    public string? Text(string path) => Scene.Find(Scenes, path) is { } node ? node.Get<TextInput>()?.Text ?? node.GetBelow<Label>()?.Text : null;

    /// <summary>
    /// All scenes as text, a line a node: its components, its place (in window pixels for rectangles), what labels say,
    /// and what is switched off.
    /// </summary>
    public string Dump()
    {
        var text = new StringBuilder();
        foreach (var scene in Scenes)
        {
            text.AppendLine(scene.Name);
            foreach (var root in scene.Roots)
                Dump(root, 1, text);
        }
        return text.ToString();
    }

    private static void Dump(Node node, int depth, StringBuilder text)
    {
        text.Append(' ', depth * 2).Append(node.Name);
        if (node is UiNode { WorldRect: var box })
            text.Append(CultureInfo.InvariantCulture, $" [{box.X:0.#} {box.Y:0.#} {box.Width:0.#}x{box.Height:0.#}]");
        else if (node.LocalPosition is var place && place != default)
            text.Append(CultureInfo.InvariantCulture, $" [{place.X:0.##} {place.Y:0.##} {place.Z:0.##}]");
        foreach (var component in node.Components)
        {
            text.Append(' ').Append(component.GetType().Name).Append(component.Enabled ? "" : " (disabled)");
            if (((component as Label)?.Text ?? (component as TextInput)?.Text) is { Length: > 0 } words)
                text.Append(" \"").Append(words).Append('"');
            else if (component is Toggle { IsOn: true })
                text.Append(" (on)");
        }
        text.AppendLine(node.Active ? "" : " (off)");
        foreach (var child in node.Children)
            Dump(child, depth + 1, text);
    }
}
