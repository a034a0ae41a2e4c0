using System.Collections.Concurrent;
using System.Reflection;

namespace Quorvex;

/// <summary>A field or property that a template may fill.</summary>
internal sealed class Member(MemberInfo info, bool isRequired)
{
    private static readonly ConcurrentDictionary<Type, Member[]> Known = new();

    public MemberInfo Info => info;
    public string Name => info.Name;
    public Type Type { get; } = (info as FieldInfo)?.FieldType ?? ((PropertyInfo)info).PropertyType;

    /// <summary>A reference that must not stay empty.</summary>
    public bool IsRequired => isRequired;

    /// <summary>Properties of the engine's own components are written in small letters, and "on" stands for IsOn.</summary>
    private bool IsEngines => info is PropertyInfo;

    public object? Get(object target) => info is FieldInfo field ? field.GetValue(target) : ((PropertyInfo)info).GetValue(target);

    public void Set(object target, object? value)
    {
        if (info is FieldInfo field) field.SetValue(target, value);
        else ((PropertyInfo)info).SetValue(target, value);
    }

    public static Member? Find(Type type, string name)
    {
        foreach (var member in Of(type))
            if (member.Name == name || (member.IsEngines && IsSmallFormOf(name, member.Name)))
                return member;
        return null;
    }

    /// <summary>The class's own members first, then those of the classes it derives from.</summary>
    public static Member[] Of(Type type) => Known.GetOrAdd(type, Collect);

    private static bool IsSmallFormOf(string name, string property) => char.IsAsciiLetterLower(name[0]) &&
        (property.Equals(name, StringComparison.OrdinalIgnoreCase) ||
            (property.StartsWith("Is", StringComparison.Ordinal) && property.AsSpan(2).Equals(name, StringComparison.OrdinalIgnoreCase)));

    private static Member[] Collect(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var isComponent = typeof(Component).IsAssignableFrom(type);
        var members = new List<Member>();
        for (var declaring = type; declaring is not null && declaring != typeof(object) && declaring != typeof(Component); declaring = declaring.BaseType)
        {
            foreach (var field in declaring.GetFields(own))
            {
                var slot = field.GetCustomAttribute<SlotAttribute>();
                if (IsSignal(field.FieldType) ? !field.IsPrivate || slot is not null : !field.IsInitOnly && (slot is not null || (!isComponent && field.IsPublic)))
                    members.Add(new(field, slot is { Optional: false } && IsReference(field.FieldType)));
            }
            foreach (var property in declaring.GetProperties(own))
                if (property.GetMethod is { IsPublic: true } && property.GetIndexParameters().Length == 0 &&
                    (IsSignal(property.PropertyType) || (declaring.Assembly == typeof(Member).Assembly && property.SetMethod is { IsPublic: true })))
                    members.Add(new(property, false));
        }
        return [.. members];
    }

    public static bool IsSignal(Type type) =>
        type == typeof(Signal) || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Signal<>));

    /// <summary>Nodes, components and what is loaded from files, as against plain values, texts, lists and records.</summary>
    public static bool IsReference(Type type) =>
        type.IsInterface ? !type.IsGenericType
        : type.IsAssignableTo(typeof(Node)) || type.IsAssignableTo(typeof(Component)) || type.IsAssignableTo(typeof(DataAsset)) ||
            type == typeof(Sprite) || type == typeof(AnimationClip) || AssetReaders.IsLoaded(type);

    /// <summary>Classes that only hold fields; what is shared or refers back is checked where it is made.</summary>
    public static bool IsRecord(Type type) =>
        !type.IsPrimitive && !type.IsEnum && type != typeof(string) && !IsReference(type) && !type.IsAssignableTo(typeof(Delegate)) &&
        type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true;
}
