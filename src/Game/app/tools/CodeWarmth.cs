using System.Reflection;
using System.Runtime.CompilerServices;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// Code is compiled when it first runs, and a match would begin with half a second of that. So it is done beforehand, on another
/// thread, while the player is still in the town.
/// </summary>
internal static class CodeWarmth
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static bool hasBegun;

    /// <summary>Once; without a window no frame can be late.</summary>
    public static void Begin()
    {
        if (hasBegun || !ImageEffects.IsSupported)
            return;
        hasBegun = true;
        new Thread(CompileAll) { IsBackground = true, Priority = ThreadPriority.Lowest }.Start();
    }

    private static void CompileAll()
    {
        Compile(typeof(BattleSim).Assembly);
        Compile(typeof(QXBattle).Assembly);
    }

    private static void Compile(Assembly program)
    {
        foreach (var type in program.GetTypes())
            if (!type.ContainsGenericParameters)
                foreach (MethodBase method in (MethodBase[])[.. type.GetConstructors(Own), .. type.GetMethods(Own)])
                    if (method is { IsAbstract: false, ContainsGenericParameters: false } && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
                        RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
