namespace Quorvex.Battle;

/// <summary>The server casts the guardian's spell for a player.</summary>
public static class KSGuardianCastAction
{
    public const int GUARDIAN_CAST_ID = 100440100;

    internal static void Do(BattleSim sim, KSLSAction action) => throw new NotImplementedException("B turns");
}
