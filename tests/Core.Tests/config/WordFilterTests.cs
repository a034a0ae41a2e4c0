/*
 * Checks the two text filters that share the RegexFilter records: plain words from Keyword and
 * patterns from global. Each test loads its own records, asks whether a text matches and compares
 * the masked text. Faulty or very slow patterns must neither throw nor block the caller.
 */
using System.Diagnostics;

namespace Core.Tests;

[Collection(ClientStore.Name)]
public sealed class WordFilterTests : IDisposable
{
    private readonly ClientStore store = new();

    public void Dispose() => store.Dispose();

    /// <summary>
    /// One mask character replaces each letter of a match, and only the first place found is
    /// masked, so the second "bad" stays. For "abc" the longer keyword wins; "ab" alone would give
    /// "**c".
    /// </summary>
    [Theory]
    [InlineData("BAD words", "*** words")]
    [InlineData("Bad bad", "*** bad")]
    [InlineData("abc", "***")]
    [InlineData("a fine day", null)]
    [InlineData("", null)]
    public void Words_are_found_in_any_case(string text, string? masked)
    {
        // Record 2 has no keyword and must not count as an empty word, which would be found in any
        // text.
        ClientStore.Load(
            ("RegexFilter", 1, [("Keyword", "bad")]), ("RegexFilter", 2, []),
            ("RegexFilter", 3, [("Keyword", "ab")]), ("RegexFilter", 4, [("Keyword", "abc")]));
        Assert.Equal(masked is not null, KSFilterWordDataCenter.IsMatch(text));
        Assert.Equal(masked ?? text, KSFilterWordDataCenter.Replace(text, "*"));
        KSFilterWordDataCenter.Replace(text, ""); // shifts the rest; it only must not fail
    }

    /// <summary>
    /// All matches of the first fitting pattern are masked, each by a single "*" whatever its
    /// length, and later patterns are then left out: "three" stays once "two" was found.
    /// </summary>
    [Theory]
    [InlineData("one TWO two three", "one * * three")]
    [InlineData("one three", "one *")]
    [InlineData("one", "one")]
    public void The_first_pattern_that_matches_is_applied(string text, string masked)
    {
        // The unreadable pattern comes first, to show that it is logged and does not keep the
        // later ones from being used.
        ClientStore.Load(
            ("RegexFilter", 1, [("global", "(")]), ("RegexFilter", 2, [("global", "two")]), ("RegexFilter", 3, [("global", "thr.e")]));
        Assert.Equal(masked != text, KSRegexFilterDataCenter.IsRegexMatch(text));
        Assert.Equal(masked, KSRegexFilterDataCenter.RegexReplace(text, "#"));
        Assert.Contains("RegexFilter:1 has \"(\", which is no pattern", store.Errors);
    }

    [Fact]
    public void A_pattern_that_never_ends_is_given_up()
    {
        // The nested repetition can divide the letters in exponentially many ways, and the closing
        // "!" makes all of them fail. Without a time limit the match would practically never end;
        // running out of time counts as no match.
        ClientStore.Load(("RegexFilter", 1, [("global", "^(a+)+$")]));
        var clock = Stopwatch.StartNew();
        Assert.False(KSRegexFilterDataCenter.IsRegexMatch(new string('a', 200) + "!"));
        Assert.True(clock.Elapsed < TimeSpan.FromSeconds(5));
    }
}
