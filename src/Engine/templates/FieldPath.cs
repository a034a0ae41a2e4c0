/*
 * Follows a path through fields and lists by reflection and puts a value at its end. PutMember
 * takes the leading name, Put the rest, and they call each other until nothing is left. On the way
 * back each level stores its result in its owner, which is how a changed struct or a lengthened
 * array gets there. Mistakes in the path are thrown as TemplateMistake.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Quorvex;

/// <summary>Puts a value where a slot points: "m_Title", "m_Tabs[1].m_Toggle", "m_Coins[]".</summary>
internal static class FieldPath
{
    /// <summary>The name before the first bracket or dot.</summary>
    public static string First(string path) => path.IndexOfAny(['.', '[']) is var end and >= 0 ? path[..end] : path;

    /// <param name="value">Gives the value for the type that is wanted at the end of the path.</param>
    public static void Put(object target, string path, Func<Type, object?> value) => PutMember(target, path, value);

    /// <summary>An array or a list, and what it holds.</summary>
    public static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && (typeof(IList).IsAssignableFrom(type) || IsReadOnlyList(type)) ? type.GetGenericArguments()[0]
        : null;

    /// <summary>
    /// A type declared as IReadOnlyList is an interface and cannot be made, so it gets an array.
    /// </summary>
    public static IList EmptyList(Type type) =>
        type.IsArray || IsReadOnlyList(type) ? Array.CreateInstance(ItemType(type)!, 0) : (IList)Create(type);

    public static object Create(Type type)
    {
        if (type.IsAbstract || type.IsInterface)
            throw new TemplateMistake($"{type.Name} has several kinds; name one: class=\"...\"");
        try
        {
            return Activator.CreateInstance(type, nonPublic: true)!;
        }
        catch (MissingMethodException)
        {
            throw new TemplateMistake($"{type.Name} cannot be made without arguments");
        }
        catch (TargetInvocationException error)
        {
            // Reflection wraps what the constructor threw; the inner exception has the message
            // that helps.
            throw new TemplateMistake($"{type.Name} cannot be made: {error.InnerException!.Message}");
        }
    }

    /// <summary>
    /// The caller must store the result, since an array is replaced by a longer one.
    /// </summary>
    public static IList Append(Type type, IList? list, object? item) => PutItem(type, list, list?.Count ?? 0, item);

    private static void PutMember(object target, string path, Func<Type, object?> value)
    {
        var name = First(path);
        var member = Member.Find(target.GetType(), name) ?? throw new TemplateMistake($"{target.GetType().Name} has no field {name}");
        member.Set(target, Put(member.Type, member.Get(target), path[name.Length..], value));
    }

    /// <summary>
    /// Returns what the owner must hold afterwards: the new value, the same object with a member
    /// changed, or the list.
    /// </summary>
    private static object? Put(Type type, object? current, string rest, Func<Type, object?> value)
    {
        if (rest.Length == 0)
            return value(type);
        if (rest[0] == '.')
        {
            // A missing object on the way is made, so "m_Box.m_Title" works while m_Box is null.
            current ??= Create(type);
            PutMember(current, rest[1..], value);
            return current;
        }
        if (ItemType(type) is not { } item)
            throw new TemplateMistake($"{type.Name} is no list");
        var list = (IList?)current;
        var end = rest.IndexOf(']');
        // In "[]" the bracket closes at 1 and the index is the count, which appends; in "[12]" it
        // closes at 3 and 12 is read. Signs, spaces and a missing bracket are refused.
        var index = end == 1 ? list?.Count ?? 0
            : end > 1 && int.TryParse(rest.AsSpan(1, end - 1), NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number < 10_000 ? number
            : throw new TemplateMistake($"\"{rest}\" is no place in a list; write [0] or []");
        // The present item is handed on, so "m_Tabs[1].m_A" and "m_Tabs[1].m_B" fill the same
        // object.
        var old = list is not null && index < list.Count ? list[index] : null;
        return PutItem(type, list, index, Put(item, old, rest[(end + 1)..], value));
    }

    private static IList PutItem(Type type, IList? list, int index, object? item)
    {
        if (type.IsArray || IsReadOnlyList(type))
        {
            if (list is null || list.Count <= index)
            {
                // An array of 1 with index 3 becomes one of 4; places 1 and 2 keep the default of
                // the item type.
                var longer = Array.CreateInstance(ItemType(type)!, index + 1);
                list?.CopyTo(longer, 0);
                list = longer;
            }
        }
        else
        {
            list ??= (IList)Create(type);
            // A list of value types refuses null, so the gaps are filled with the type's default,
            // such as 0 for int.
            var empty = ItemType(type) is { IsValueType: true } plain ? Activator.CreateInstance(plain) : null;
            while (list.Count <= index)
                list.Add(empty);
        }
        list[index] = item;
        return list;
    }

    private static bool IsReadOnlyList(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IReadOnlyList<>);
}
