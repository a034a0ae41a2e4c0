using System.Globalization;
using System.Numerics;

namespace Quorvex;

/// <summary>The settings that belong to a node and not to a component.</summary>
internal static class NodeSettings
{
    /// <summary>False when the setting is none of the node's.</summary>
    public static bool Apply(MadeNode made, Setting setting)
    {
        var node = made.Node;
        switch (setting.Name)
        {
            case "name": node.Name = setting.Value; return true;
            case "active": node.Active = Read<bool>(setting); return true;
            case "layer": node.Layer = Read<int>(setting); return true;
            case "tag": node.Tag = setting.Value; return true;
            case "pos":
                if (node is UiNode rectangle) rectangle.Position += ReadPosition(setting);
                else node.LocalPosition = ReadPosition(setting);
                return true;
            case "at" or "size" or "pad": return node is UiNode; // see Place
            case "rot": node.LocalEulerAngles = Read<Vector3>(setting); return true;
            case "scale":
                node.LocalScale = ValueText.TryRead(typeof(float), setting.Value, out var all) ? new((float)all!) : Read<Vector3>(setting);
                return true;
            default: return false;
        }
    }

    /// <summary>
    /// Gives a rectangle its place. Without one a root fills its parent and all else stands in the middle; without a size
    /// the content decides.
    /// </summary>
    public static void Place(MadeNode made)
    {
        if (made.Node is not UiNode node)
            return;
        var (at, size, pad) = (made.Source.Find("at"), made.Source.Find("size"), made.Source.Find("pad"));
        var isRoot = made.Outer is null;
        if (!node.Place(at?.Value ?? (isRoot && size is null ? "fill" : "center"), ReadSize(size), ReadMargin(pad)))
            throw new TemplateMistake(
                $"\"{at!.Value}\" is no place; write a word for the height (top, center, bottom, fill) and one for the width (left, center, right, fill)");
    }

    // "200x80"; a side that is left out, as in "200x", is the content's.
    private static Vector2 ReadSize(Setting? size)
    {
        if (size is null)
            return new(float.NaN);
        var sides = size.Value.Split('x', ',', ' ');
        return sides.Length == 2 && Side(sides[0]) is { } width && Side(sides[1]) is { } height ? new(width, height)
            : throw new TemplateMistake($"\"{size.Value}\" is no size; write width and height, such as 200x80 or 200x");

        static float? Side(string text) => text.Length == 0 ? float.NaN
            : float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var side) ? side : null;
    }

    private static Vector4 ReadMargin(Setting? pad) =>
        pad is null ? default
        : float.TryParse(pad.Value, NumberStyles.Float, CultureInfo.InvariantCulture, out var all) ? new(all)
        : Read<Vector4>(pad);

    /// <summary>Most things lie flat: two numbers will do.</summary>
    private static Vector3 ReadPosition(Setting setting) =>
        ValueText.TryRead(typeof(Vector2), setting.Value, out var flat) ? new((Vector2)flat!, 0) : Read<Vector3>(setting);

    private static T Read<T>(Setting setting) => ValueText.TryRead(typeof(T), setting.Value, out var value) ? (T)value!
        : throw new TemplateMistake($"\"{setting.Value}\" does not fit; {setting.Name} must be {ValueText.Describe(typeof(T))}");
}
