/*
 * Turns a property name from an animation track into an accessor that carries its value as a
 * Vector4, or as an object where numbers cannot express it. Find tries the fixed node names first
 * and then asks Of about each component, handing back both the accessor and the object it must be
 * used on. Of builds component accessors by reflection once per class and name and keeps them, so
 * later frames only call ready delegates. Accessors hold no target, so one serves many nodes;
 * callers read, blend with Mix and write back.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;
using System.Reflection.Emit;

namespace Quorvex;

/// <summary>Reads and writes one property of nodes or of a component class, without reflection at each frame.</summary>
internal abstract class AnimatedProperty(Type type)
{
    /// <summary>
    /// Keyed by the component's concrete class, so a subclass gets its own entry. Failed lookups
    /// are kept as null too, which spares repeating the reflection for names that don't fit.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type, string), AnimatedProperty?> Known = new();

    private static readonly Dictionary<string, AnimatedProperty> OfNodes = new()
    {
        ["pos"] = new OfNode<Vector3>(static node => node is UiNode rectangle ? rectangle.Position : node.LocalPosition, Move),
        ["size"] = new OfNode<Vector2>(static node => (node as UiNode)?.Size ?? default, Resize),
        ["rot"] = new OfNode<Vector3>(static node => node.LocalEulerAngles, static (node, value) => node.LocalEulerAngles = value),
        ["scale"] = new OfNode<Vector3>(static node => node.LocalScale, static (node, value) => node.LocalScale = value),
        ["active"] = new OfNode<bool>(static node => node.Active, static (node, value) => node.Active = value),
    };

    public Type Type => type;

    /// <summary>Whether the value can be written as numbers; a picture or a text cannot.</summary>
    public bool HasNumbers { get; } = NumberForm.Knows(type);

    /// <summary>Whether there is something between two values.</summary>
    public bool Blends { get; } = NumberForm.Knows(type) && !NumberForm.Switches(type);

    public abstract Vector4 Get(object target);
    public abstract void Set(object target, Vector4 value);
    /// <summary>
    /// Only component accessors override this pair; the node properties above are vectors or a flag
    /// and go through Get and Set.
    /// </summary>
    public virtual object? GetObject(object target) => null;
    public virtual void SetObject(object target, object? value) { }

    /// <summary>
    /// A full weight returns the goal itself, free of rounding from the interpolation. Values that
    /// can't blend switch halfway: at weight 0.4 the old one stays, at 0.5 the new one is taken.
    /// </summary>
    public Vector4 Mix(Vector4 from, Vector4 to, float weight) =>
        weight >= 1 || (!Blends && weight >= 0.5f) ? to : Blends ? Vector4.Lerp(from, to, weight) : from;

    /// <summary>Looks on the node and then on its components; the target becomes the one that has the property.</summary>
    public static AnimatedProperty? Find(Node node, string property, ref object target)
    {
        // Here target stays as the caller set it, so it must already be the node.
        if (OfNodes.TryGetValue(property, out var own))
            return own;
        // With several matching components, the first in the node's order wins.
        foreach (var component in node.Components)
            if (Of(component.GetType(), property) is { } found)
            {
                target = component;
                return found;
            }
        return null;
    }

    /// <summary>The property "Class.Field" of a component class that is, or derives from, the named one.</summary>
    public static AnimatedProperty? Of(Type component, string property) => Known.GetOrAdd((component, property), static key =>
    {
        var (type, property) = key;
        if (property.Split('.') is not [var name, var field])
            return null;
        // "Group.Alpha" also fits a class derived from Group, since the walk up the base types
        // compares simple names, without namespace. The member itself is then sought from the
        // concrete class.
        var isNamed = false;
        for (var declaring = type; declaring is not null; declaring = declaring.BaseType)
            isNamed |= declaring.Name == name;
        return !isNamed || Member.Find(type, field) is not { } member || Member.IsSignal(member.Type) ? null
            : (AnimatedProperty)Activator.CreateInstance(typeof(OfComponent<>).MakeGenericType(member.Type), member)!;
    });

    private static void Move(Node node, Vector3 place)
    {
        if (node is UiNode rectangle)
            rectangle.Position = place;
        else
            node.LocalPosition = place;
    }

    /// <summary>
    /// Other nodes have no size: they read as zero and ignore writes.
    /// </summary>
    private static void Resize(Node node, Vector2 size)
    {
        if (node is UiNode rectangle)
            rectangle.Size = size;
    }

    private sealed class OfNode<T>(Func<Node, T> get, Action<Node, T> set) : AnimatedProperty(typeof(T))
    {
        public override Vector4 Get(object target) => NumberForm.From(get((Node)target));
        public override void Set(object target, Vector4 value) => set((Node)target, NumberForm.To<T>(value));
    }

    private sealed class OfComponent<T> : AnimatedProperty
    {
        private readonly Func<object, T> get;
        private readonly Action<object, T> set;

        public OfComponent(Member member) : base(typeof(T))
        {
            // The generated code casts to the class that declares the member, which also admits
            // instances of derived classes. Skipping visibility checks lets it reach private
            // members.
            var owner = member.Info.DeclaringType!;
            var reader = new DynamicMethod("get", typeof(T), [typeof(object)], typeof(AnimatedProperty), skipVisibility: true);
            var writer = new DynamicMethod("set", null, [typeof(object), typeof(T)], typeof(AnimatedProperty), skipVisibility: true);
            Write(reader.GetILGenerator(), false);
            Write(writer.GetILGenerator(), true);
            get = reader.CreateDelegate<Func<object, T>>();
            set = writer.CreateDelegate<Action<object, T>>();

            // Emits either accessor: the target, cast, goes on the stack first, then the value
            // when writing, as the store instruction or setter call expects. Callvirt makes
            // overridden properties run the override.
            void Write(ILGenerator code, bool sets)
            {
                code.Emit(OpCodes.Ldarg_0);
                code.Emit(OpCodes.Castclass, owner);
                if (sets)
                    code.Emit(OpCodes.Ldarg_1);
                if (member.Info is FieldInfo field)
                    code.Emit(sets ? OpCodes.Stfld : OpCodes.Ldfld, field);
                else
                    code.Emit(OpCodes.Callvirt, sets ? ((PropertyInfo)member.Info).SetMethod! : ((PropertyInfo)member.Info).GetMethod!);
                code.Emit(OpCodes.Ret);
            }
        }

        public override Vector4 Get(object target) => NumberForm.From(get(target));
        public override void Set(object target, Vector4 value) => set(target, NumberForm.To<T>(value));
        public override object? GetObject(object target) => get(target);

        public override void SetObject(object target, object? value)
        {
            // An unchanged value isn't written, so a setter with side effects doesn't run again
            // each frame while a key holds.
            if (!Equals(get(target), value))
                set(target, (T)value!);
        }
    }
}
