/*
 * Finds a method by name on each component of a node through reflection and calls it. Send asks
 * the cache first, where a class without a fitting method stands as null and is skipped without
 * another search.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Quorvex;

/// <summary>Calls operations of components by name, as clip events and the game's own messages do.</summary>
internal static class Messages
{
    private static readonly ConcurrentDictionary<(Type Component, string Name, Type? Argument), MethodInvoker?> Known = new();

    public static void Send(Node node, string operation, object? argument)
    {
        // A copy, because a called method may add or remove components; one destroyed meanwhile is
        // skipped below.
        foreach (var component in node.Components.ToArray())
        {
            if (component.IsDestroyed || Known.GetOrAdd((component.GetType(), operation, argument?.GetType()), Find) is not { } invoker)
                continue;
            try
            {
                if (argument is null) invoker.Invoke(component);
                else invoker.Invoke(component, argument);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    private static MethodInvoker? Find((Type Component, string Name, Type? Argument) wanted)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Goes up from the component's own class, so the most derived match wins and private
        // methods of base classes are found too.
        for (var type = wanted.Component; type is not null && type != typeof(object); type = type.BaseType!)
            foreach (var method in type.GetMethods(own))
                if (method.Name == wanted.Name && !method.IsGenericMethod && Fits(method.GetParameters()))
                    return MethodInvoker.Create(method);
        return null;

        // An int argument fits a parameter of type int or object, but not float.
        bool Fits(ParameterInfo[] parameters) => wanted.Argument is null
            ? parameters.Length == 0
            : parameters.Length == 1 && parameters[0].ParameterType.IsAssignableFrom(wanted.Argument);
    }
}
