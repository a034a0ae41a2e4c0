using System.Globalization;
using System.Text;

namespace Quorvex;

/// <summary>What players may write where others have to read it. Game and server ask the same.</summary>
public static class PublicText
{
    private const int MostMarks = 2;

    private static readonly Rune Joiner = new(0x200D);

    /// <summary>Letters and symbols without a picture.</summary>
    private static readonly Rune[] Blanks = [new(0x115F), new(0x1160), new(0x2800), new(0x3164), new(0xFFA0)];

    /// <summary>No word that somebody may not like to read.</summary>
    public static bool IsDecent(string text) => !KSFilterWordDataCenter.IsMatch(text) && !KSRegexFilterDataCenter.IsRegexMatch(text);

    /// <summary>Besides, a name can be seen, and neither turns nor covers what stands around it.</summary>
    public static bool IsDecentName(string name) => FaultOf(name) == 0;

    /// <summary>The text that tells a player what is wrong with a name; 0 for a decent one.</summary>
    public static int FaultOf(string name) => !IsOneLine(name) ? KSGlobalString.NAME_UNSEEN : IsDecent(name) ? 0 : KSGlobalString.REGEX_FILTER_DISABLE;

    private static bool IsOneLine(string name)
    {
        var (last, marks, isSeen) = (Rune.ReplacementChar, 0, false);
        foreach (var rune in name.EnumerateRunes())
        {
            var kind = Rune.GetUnicodeCategory(rune);
            marks = IsMark(kind) ? marks + 1 : 0;
            // Half a pair is read as the replacement.
            if (marks > MostMarks || rune == Rune.ReplacementChar || (last == Joiner && kind != UnicodeCategory.OtherSymbol)) return false;
            if (rune == Joiner ? !IsPicture(last) : kind is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.PrivateUse
                or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator) return false;
            isSeen |= marks == 0 && !Rune.IsWhiteSpace(rune) && !Blanks.Contains(rune);
            last = rune;
        }
        return isSeen && last != Joiner;
    }

    private static bool IsMark(UnicodeCategory kind) =>
        kind is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;

    /// <summary>An emoji, or what gives it a colour.</summary>
    private static bool IsPicture(Rune rune) =>
        rune.Value == 0xFE0F || Rune.GetUnicodeCategory(rune) is UnicodeCategory.OtherSymbol or UnicodeCategory.ModifierSymbol;
}
