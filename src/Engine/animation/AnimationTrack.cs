using System.Numerics;

namespace Quorvex;

/// <summary>
/// One property over time. Numbers, vectors and colours go straight from key to key; flags, names and pictures switch.
/// </summary>
public sealed class AnimationTrack
{
    private readonly string[] path;
    private readonly double[] times;
    private readonly Vector4[] numbers;
    private readonly object?[] values;
    private Type? lastType;
    private AnimatedProperty? lastProperty;

    /// <param name="path">Names from the player's node down to the one that moves, parted by "/"; empty is the player's own.</param>
    /// <param name="property">"pos", "rot", "scale", "size", "active", or "Group.Alpha" for a component's; ".x" behind it takes one part.</param>
    /// <param name="keys">Values at their times, in order.</param>
    public AnimationTrack(string path, string property, params IEnumerable<(double Time, object? Value)> keys)
    {
        (Path, this.path) = (path, path.Split('/', StringSplitOptions.RemoveEmptyEntries));
        (Property, Part) = Split(property);
        times = [.. keys.Select(key => key.Time)];
        values = [.. keys.Select(key => key.Value)];
        numbers = [.. values.Select(NumberForm.Of)];
        if (times.Length == 0)
            throw new ArgumentException($"the track of {path} {property} has no keys");
    }

    /// <summary>Parts "rot.y" into the property and the number of its part; -1 is all of it.</summary>
    public static (string Property, int Part) Split(string property) =>
        property is [.. var whole, '.', var part] && "xyzwrgba".IndexOf(part) is var place and >= 0 ? (whole, place % 4) : (property, -1);

    internal string Path { get; }
    internal string Property { get; }
    internal int Part { get; }

    internal void Apply(Node root, double time, float weight)
    {
        if (Find(root, out var target) is not { } property)
            return;
        if (!property.HasNumbers)
        {
            if (weight >= 0.5f)
                property.SetObject(target, ObjectAt(time));
            return;
        }
        var now = property.Get(target);
        var next = property.Mix(now, Put(NumbersAt(time, property.Blends), now), weight);
        if (next != now)
            property.Set(target, next);
    }

    /// <summary>The node or component that moves below a player's node, and how; null when it is not there.</summary>
    internal AnimatedProperty? Find(Node root, out object target)
    {
        var node = root;
        foreach (var name in path)
        {
            if (node.Child(name) is not { } child)
            {
                target = root;
                return null;
            }
            node = child;
        }

        target = node;
        if (lastType is not null)
        {
            if (lastType == node.GetType())
                return lastProperty;
            foreach (var component in node.Components)
                if (component.GetType() == lastType)
                {
                    target = component;
                    return lastProperty;
                }
        }
        if (AnimatedProperty.Find(node, Property, ref target) is not { } found)
            return null;
        (lastType, lastProperty) = (target.GetType(), found);
        return found;
    }

    internal Vector4 NumbersAt(double time, bool blends)
    {
        var key = KeyAt(time);
        if (!blends || key + 1 >= times.Length || time <= times[key])
            return numbers[key];
        return Vector4.Lerp(numbers[key], numbers[key + 1], (float)((time - times[key]) / (times[key + 1] - times[key])));
    }

    internal object? ObjectAt(double time) => values[KeyAt(time)];

    private Vector4 Put(Vector4 value, Vector4 whole)
    {
        if (Part < 0)
            return value;
        whole[Part] = value.X;
        return whole;
    }

    private int KeyAt(double time)
    {
        var key = 0;
        while (key + 1 < times.Length && times[key + 1] <= time)
            key++;
        return key;
    }
}
