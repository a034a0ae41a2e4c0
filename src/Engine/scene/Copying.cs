using System.Collections;

namespace Quorvex;

/// <summary>Copies templates and live objects with everything below them.</summary>
public static class Copying
{
    /// <summary>
    /// A copy with the present values of all template fields; references inside the tree point into the copy. It is created
    /// before it gets its parent, and is switched on.
    /// </summary>
    /// <param name="source">The node to copy.</param>
    /// <param name="parent">Null puts the copy at the top of the active scene.</param>
    /// <param name="keepWorld">Whether the copy's own place counts from the world or from the parent.</param>
    public static Node Instantiate(this Node source, Node? parent = null, bool keepWorld = false)
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        return Finish(source, copies, parent, keepWorld);
    }

    /// <summary>The copy of a component, on a copy of its node.</summary>
    public static T Instantiate<T>(this T source, Node? parent = null, bool keepWorld = false) where T : Component
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        Finish(source.Node, copies, parent, keepWorld);
        return (T)copies[source];
    }

    private static Node Finish(Node source, Dictionary<object, object> copies, Node? parent, bool keepWorld)
    {
        var copy = Copy(source, copies);
        LayoutTree.Wait(() => CopyValues(source, copy, copies));
        LayoutTree.Mark(copy);
        copy.Active = true;
        TaskList.BeforeScene++;
        Activation.Create(copy);
        TaskList.BeforeScene--;
        copy.SetParent(parent, keepWorld);
        Engine.Current?.Tasks.StopInactive(copy);
        return copy;
    }

    private static Node Copy(Node source, Dictionary<object, object> copies)
    {
        var copy = source.Shell();
        copies[source] = copy;
        foreach (var component in source.Components)
        {
            var twin = copy.AddToTemplate(component.GetType());
            copies[component] = twin;
            if (!component.Enabled)
                twin.Enabled = false;
        }
        foreach (var child in source.Children)
            Copy(child, copies).SetParent(copy);
        return copy;
    }

    private static void CopyValues(Node source, Node copy, Dictionary<object, object> copies)
    {
        for (var i = 0; i < source.Components.Count; i++)
            CopyMembers(source.Components[i], copy.Components[i], copies);
        for (var i = 0; i < source.Children.Count; i++)
            CopyValues(source.Children[i], copy.Children[i], copies);
    }

    private static void CopyMembers(object from, object to, Dictionary<object, object> copies)
    {
        foreach (var member in Member.Of(from.GetType()))
            if (!Member.IsSignal(member.Type))
                member.Set(to, Translate(member.Get(from), copies));
            else if (member.Get(from) is SignalBase signal && member.Get(to) is SignalBase twin)
                twin.TakeBound(signal, copies);
    }

    /// <summary>What a copied field holds: the copy where there is one, fresh lists and records, all else as it is.</summary>
    internal static object? Translate(object? value, Dictionary<object, object> copies)
    {
        if (value is null || copies.TryGetValue(value, out var copy))
            return value is null ? null : copies[value];
        var type = value.GetType();
        if (value is Array array)
        {
            var twin = (Array)array.Clone();
            if (!type.GetElementType()!.IsPrimitive)
                for (var i = 0; i < twin.Length; i++)
                    twin.SetValue(Translate(array.GetValue(i), copies), i);
            return twin;
        }
        if (value is IList list && type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            var twin = (IList)Activator.CreateInstance(type)!;
            foreach (var item in list)
                twin.Add(Translate(item, copies));
            return twin;
        }
        // The engine's own classes are plain values, or pictures, clips and the like, which all share.
        if (!Member.IsRecord(type) || type.Assembly == typeof(Copying).Assembly || (type.GetConstructor(Type.EmptyTypes) is null && !type.IsValueType))
            return value;
        var record = Activator.CreateInstance(type)!;
        copies[value] = record;
        CopyMembers(value, record, copies);
        return record;
    }
}
