using System.Text.RegularExpressions;

namespace Quorvex;

/// <summary>
/// Finds and masks by patterns: those for all players, then those for the player's language. A language counts only where
/// there are patterns for all.
/// </summary>
public static class KSRegexFilterDataCenter
{
    /// <summary>The field with the patterns for all players; the others are named by language.</summary>
    public const string GLOBAL = "global";

    private const string Mask = "*";

    // Patterns come with the data sheet and run on what players type.
    private static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(20);

    private static readonly SheetTable<Dictionary<string, List<Regex>>> lang2Data = new(() =>
    {
        var patterns = new Dictionary<string, List<Regex>>();
        var fields = CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.RegexFilter>()?.dataSet.Select(field => field.Key).ToList();
        foreach (var record in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.RegexFilter>())
            foreach (var language in fields ?? [])
            {
                if (Compile(record, record.getAttribute(language).ToString()) is not { } pattern) continue;
                if (!patterns.TryGetValue(language, out var list)) patterns.Add(language, list = []);
                list.Add(pattern);
            }
        return patterns;
    });

    public static void Reset() => lang2Data.Reset();

    public static bool IsRegexMatch(string value) => Lists().Any(list => FirstMatch(value, list) is not null);

    /// <summary>Masks what the first matching pattern of each list finds.</summary>
    public static string RegexReplace(string value, string revalue)
    {
        foreach (var list in Lists())
            if (FirstMatch(value, list) is { } pattern) value = Ask(pattern, () => pattern.Replace(value, Mask), value);
        return value;
    }

    private static IEnumerable<List<Regex>> Lists()
    {
        if (!lang2Data.Value.TryGetValue(GLOBAL, out var global)) yield break;
        yield return global;
        if (lang2Data.Value.TryGetValue(Lookups.Locale, out var local)) yield return local;
    }

    private static Regex? FirstMatch(string value, List<Regex> patterns) =>
        patterns.Find(pattern => Ask(pattern, () => pattern.IsMatch(value), false));

    private static T Ask<T>(Regex pattern, Func<T> question, T otherwise)
    {
        try
        {
            return question();
        }
        catch (RegexMatchTimeoutException)
        {
            Log.ErrorOnce($"the word filter \"{pattern}\" takes too long");
            return otherwise;
        }
    }

    private static Regex? Compile(AutoGen.RegexFilter record, string pattern)
    {
        if (pattern.Length == 0) return null;
        try
        {
            return new(pattern, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant, Patience);
        }
        catch (ArgumentException)
        {
            Log.Error($"{record.ID} has \"{pattern}\", which is no pattern");
            return null;
        }
    }
}
