using System.Globalization;

namespace Quorvex.Game;

/// <summary>All texts that players see, by their number, in the language that was chosen.</summary>
public sealed class QXLocalization
{
    public const string defaultLocale = "en_us";
    public const string LANG_JP = "ja_jp";
    public const string LANG_KR = "ko_kr";

    private const string Preference = KSGlobalDefine.PLAYERPREFS_LANGUAGE;
    private string? m_Locale;

    internal QXLocalization() { }

    public static QXLocalization Instance { get; } = new();

    /// <summary>Whether the language is read from right to left.</summary>
    public static bool IsRTL => Instance.Locale == "ar_ae";

    /// <summary>
    /// The column of the texts that is shown. It is chosen when it is first needed: the player's choice, else the system's
    /// language. Texts on screen do not follow a change by themselves.
    /// </summary>
    public string Locale
    {
        get
        {
            if (m_Locale is null)
                Choose(Prefs.Has(Preference) ? Prefs.Get(Preference) : FromSystem(Platform.Language));
            return m_Locale!;
        }
        set => Choose(value);
    }

    public static string Get(int id) => Instance.GetString(id);

    /// <summary>The same with values in its gaps.</summary>
    public static string Get(int id, params ReadOnlySpan<object?> values) => Text.Format(Get(id), values);

    /// <summary>The text of a number, in English where the language lacks it; empty when there is none.</summary>
    public string GetString(int id)
    {
        Lookups.Locale = Locale;
        return Lookups.Text(id);
    }

    /// <summary>Every name and message that players typed passes through here before it is shown.</summary>
    public static string FixDynamic(string text) => text;

    /// <summary>Asks the language's own font first for letters that a text's font lacks: Chinese and Japanese share many.</summary>
    public static void AdjustTMPWithCurrentLocale() => AdjustTMPWithLocale(Instance.Locale);

    /// <summary>The locale for a system language such as "de-AT".</summary>
    internal static string FromSystem(string language)
    {
        var parts = language.ToLowerInvariant().Split('-', '_');
        return parts[0] switch
        {
            "fr" => "fr_mf",
            "de" => "de_dd",
            "ja" => LANG_JP,
            "ko" => LANG_KR,
            "ru" => "ru_ru",
            "es" => "es_bs",
            "zh" => parts.Any(part => part is "tw" or "hk" or "mo" or "hant") ? "zh_tw" : "zh_cn",
            _ => defaultLocale,
        };
    }

    /// <summary>1,234.5 in English, 1.234,5 in German, 1 234,5 in French.</summary>
    private static NumberFormatInfo NumbersOf(string locale) => locale switch
    {
        "de_dd" or "es_bs" or "it_it" or "pt_pt" => new() { NumberGroupSeparator = ".", NumberDecimalSeparator = "," },
        "fr_mf" or "ru_ru" => new() { NumberGroupSeparator = "\u00A0", NumberDecimalSeparator = "," },
        _ => NumberFormatInfo.InvariantInfo,
    };

    private static void AdjustTMPWithLocale(string locale)
    {
        var fonts = Assets.Fonts.Fallback.ToList();
        var own = fonts.FindIndex(font => font.Name.EndsWith(locale, StringComparison.Ordinal));
        if (own <= 0)
            return;
        var first = fonts[own];
        fonts.RemoveAt(own);
        fonts.Insert(0, first);
        Assets.Fonts.Fallback = fonts;
    }

    private void Choose(string locale)
    {
        m_Locale = locale;
        Text.Numbers = NumbersOf(locale);
        AdjustTMPWithLocale(locale);
        Prefs.Set(Preference, locale);
    }
}
