namespace Quorvex;

/// <summary>
/// All that the lookups learn from outside the data sheet. The client fills it at start; a server, which has many accounts,
/// passes them as arguments instead.
/// </summary>
public static class Lookups
{
    private const string DefaultLocale = "en_us";

    /// <summary>The player's own account, once the server has sent it.</summary>
    public static AutoGen.Account? Account { get; set; }

    public static TimeProvider Clock { get; set; } = TimeProvider.System;
    public static DateTime UtcNow => Clock.GetUtcNow().UtcDateTime;

    /// <summary>Seconds since 1970, as accounts and the server count.</summary>
    public static long UnixNow => Clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The active configuration record, or 0 for the default one.</summary>
    public static int GameConfigID { get; set; }

    public static string Locale { get; set; } = DefaultLocale;

    /// <summary>Reads a stored whole number; 0 where none is stored.</summary>
    public static Func<string, int> Pref { get; set; } = static _ => 0;

    /// <summary>The text in the current locale, else in English, else empty.</summary>
    public static string Text(int id)
    {
        if (AutoGen.String.Resolve(id) is not { } text) return "";
        var local = text.getAttribute(Locale).ToString();
        return local.Length > 0 ? local : text.en_us;
    }
}
