using System.Reflection;

namespace Quorvex;

/// <summary>
/// Marks where a class of which there is one at a time holds its component. The engine puts it there before
/// <see cref="Component.OnCreate"/>, and takes it away as soon as it is destroyed.
/// </summary>
/// <example><c>[Only] public static UIMessage? Instance { get; private set; }</c></example>
[AttributeUsage(AttributeTargets.Property)]
public sealed class OnlyAttribute : Attribute
{
    /// <summary>Derived classes share the place of their base.</summary>
    internal static PropertyInfo? PlaceOf(Type? type) => type is null ? null : Array.Find(
        type.GetProperties(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly),
        static property => property.IsDefined(typeof(OnlyAttribute))) ?? PlaceOf(type.BaseType);

    internal static void Keep(Component component) => PlaceOf(component.GetType())!.SetValue(null, component);

    internal static void Forget(Component component)
    {
        var place = PlaceOf(component.GetType())!;
        if (place.GetValue(null) == component)
            place.SetValue(null, null);
    }
}
