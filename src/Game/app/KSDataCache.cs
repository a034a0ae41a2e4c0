namespace Quorvex.Game;

/// <summary>
/// Hands a value on across a change of module or a restart: written once, read once. What is read is gone from the disk
/// with the next save of the preferences.
/// </summary>
public static class KSDataCache
{
    // What belongs to an account and must not reach the next one.
    private static readonly string[] OfAccount =
    [
        KSGlobalDefine.PLAYERPREFS_IAPFIRSTLAUNCHCLEAN, KSGlobalDefine.PLAYERPREFS_LASTUSERPANELSTATE,
        KSGlobalDefine.PLAYERPREFS_GUILD_LATEST_CHAT, KSGlobalDefine.PLAYERPREFS_GUILD_CHAT_SAVE,
        KSGlobalDefine.PLAYERPREFS_MATCH_RESULT, KSGlobalDefine.PLAYERPREFS_OPEN_MATCH, KSGlobalDefine.PLAYERPREFS_MATCH_AD_RESULT,
        KSGlobalDefine.PLAYERPREFS_TRAINING, KSGlobalDefine.PLAYERPREFS_LASTARENA, KSGlobalDefine.PLAYERPREFS_TRANSFER,
        KSGlobalDefine.PLAYERPREFS_CACHE_WINCHEST_COUNT, KSGlobalDefine.PLAYERPREFS_ACHIEVEMENT_NOTIFICATION, KSGlobalDefine.PLAYERPREFS_LOBBY_REPLAY,
        KSGlobalDefine.PLAYERPREFS_NEW_TYPE_STARTED,
    ];

    /// <summary>Another account takes the place of the one that there was.</summary>
    public static Signal Cleared { get; } = new();

    public static void WriteCache<T>(string prefsKey, T value) => Prefs.Set(prefsKey, Json.Write(value));

    /// <summary>False when there is none, or it cannot be read.</summary>
    public static bool TryPopCache<T>(string prefsKey, out T? value)
    {
        value = default;
        var text = Prefs.Get(prefsKey);
        if (text.Length == 0)
            return false;
        Prefs.Delete(prefsKey);
        if (Json.TryRead(text, out value))
            return true;
        Log.Warning($"[KSDataCache] {prefsKey} cannot be read and is dropped");
        return false;
    }

    /// <summary>Has the lookups build their tables anew at the next question. After a load they do so by themselves.</summary>
    public static void Reset()
    {
        KSItemDataCenter.Reset();
        KSArenaConfigDataCenter.Reset();
        KSSubscriptionDataCenter.Reset();
        KSLimitDataCenter.Reset();
        KSDropDataCenter.Reset();
        KSZodiacActivityDataCenter.Reset();
        KSCardDataCenter.Reset();
    }

    /// <summary>Forgets everything of the account, when another takes its place.</summary>
    /// <param name="deletekeys">Further preferences to delete.</param>
    public static void Clear(IReadOnlyList<string>? deletekeys = null)
    {
        Cleared.Raise();
        Lookups.Account = null;
        foreach (var key in OfAccount)
            Prefs.Delete(key);
        foreach (var key in deletekeys ?? [])
            Prefs.Delete(key);
        Prefs.Save();
    }
}
