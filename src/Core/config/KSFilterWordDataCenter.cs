namespace Quorvex;

/// <summary>Finds and masks words that players shall not show each other. The list holds them in lower case.</summary>
public static class KSFilterWordDataCenter
{
    private static readonly SheetTable<Dictionary<char, List<string>>> first2Keyword = new(() =>
    {
        var words = new Dictionary<char, List<string>>();
        foreach (var record in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.RegexFilter>())
        {
            if (record.Keyword.Length == 0) continue;
            if (!words.TryGetValue(record.Keyword[0], out var list)) words.Add(record.Keyword[0], list = []);
            list.Add(record.Keyword);
        }
        return words;
    });

    public static void Reset() => first2Keyword.Reset();

    public static bool IsMatch(string value)
    {
        foreach (var _ in Find(value.ToLowerInvariant()))
            return true;
        return false;
    }

    /// <summary>
    /// Puts the mask in place of each letter. Of a word that stands there in several spellings, the first spelling is masked
    /// wherever it is.
    /// </summary>
    public static string Replace(string value, string revalue)
    {
        foreach (var (start, length) in Find(value.ToLowerInvariant()))
        {
            if (start + length > value.Length) continue;
            var mask = string.Concat(Enumerable.Repeat(revalue, length));
            value = value.Replace(value.Substring(start, length), mask, StringComparison.Ordinal);
        }
        return value;
    }

    /// <summary>Where each word of the list stands first.</summary>
    private static IEnumerable<(int Start, int Length)> Find(string text)
    {
        var words = first2Keyword.Value;
        foreach (var first in text.Distinct())
            foreach (var word in words.GetValueOrDefault(first) ?? [])
                if (text.IndexOf(word, StringComparison.Ordinal) is >= 0 and var start) yield return (start, word.Length);
    }
}
