/*
 * Works out which hooks a component class overrides, as a set of bits that Component.Run tests
 * before it calls one. Find runs on a cache miss and builds each method name from the enum name,
 * so a hook and its On method in Component must be renamed together.
 */
using System.Collections.Concurrent;

namespace Quorvex;

/// <summary>The moments at which the engine calls a component.</summary>
[Flags]
internal enum Hook
{
    None = 0,
    Create = 1,
    Activated = 2,
    Deactivated = 4,
    Start = 8,
    Frame = 16,
    Animate = 32,
    LateFrame = 64,
    Destroyed = 128,
    AppPause = 256,
    AppFocus = 512,
    AppQuit = 1024,
    CameraImage = 2048,

    /// <summary>The class has a place for its <see cref="OnlyAttribute">only component</see>.</summary>
    Only = 4096,
    Prepare = 8192,
}

/// <summary>Knows which hooks a class overrides, so that the others cost nothing.</summary>
internal static class Hooks
{
    private static readonly ConcurrentDictionary<Type, Hook> Known = new();

    public static Hook Of(Type type) => Known.GetOrAdd(type, Find);

    private static Hook Find(Type type)
    {
        var found = Hook.None;
        foreach (var hook in Enum.GetValues<Hook>())
            if (hook != Hook.None && Overrides(type, $"On{hook}"))
                found |= hook;
        return OnlyAttribute.PlaceOf(type) is null || Assets.IsChecking ? found : found | Hook.Only;
    }

    private static bool Overrides(Type type, string name)
    {
        const System.Reflection.BindingFlags any = System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.Public |
            System.Reflection.BindingFlags.NonPublic;
        // The lookup goes by exact parameter types, so a hook with arguments needs its own case
        // here or its overrides go unnoticed.
        Type[] parameters = name switch
        {
            "OnAppPause" or "OnAppFocus" => [typeof(bool)],
            "OnCameraImage" => [typeof(CameraImage), typeof(CameraImage)],
            _ => [],
        };
        // A hook that nobody overrides is declared by Component itself and does not count. A class
        // overriding OnStart and OnFrame gets 8 | 16 = 24.
        return type.GetMethod(name, any, parameters)?.DeclaringType is { } declaring && declaring != typeof(Component) &&
            (!Assets.IsChecking || declaring.Assembly == typeof(Component).Assembly);
    }
}
