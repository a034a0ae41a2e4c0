namespace Quorvex.Game;

/// <summary>Where the player stood before his last battle, until the town has shown him how far he has come.</summary>
public static class LastArena
{
    /// <summary>What is stored for the first arena, since a stored 0 means that there is nothing to show.</summary>
    private const int First = -1;

    public static int? Value
    {
        get => Prefs.Get(KSGlobalDefine.PLAYERPREFS_LASTARENA, 0) switch { 0 => null, First => 0, var arena => arena };
        set => Prefs.Set(KSGlobalDefine.PLAYERPREFS_LASTARENA, value switch { null => 0, 0 => First, { } arena => arena });
    }
}
