namespace Quorvex;

/// <summary>Many names are spelled in their own way; a message about a wrong one names the one that was probably meant.</summary>
public static class Likeness
{
    public static string Hint(string word, IEnumerable<string> known)
    {
        var closest = known.MinBy(candidate => Distance(word, candidate));
        return closest is not null && Distance(word, closest) <= Math.Max(1, word.Length / 3) ? $"; {closest}?" : "";
    }

    /// <summary>The letters to add, drop or change that turn one word into the other; case does not count.</summary>
    private static int Distance(string from, string to)
    {
        var row = Enumerable.Range(0, to.Length + 1).ToArray();
        for (var i = 1; i <= from.Length; i++)
        {
            var diagonal = row[0];
            row[0] = i;
            for (var j = 1; j <= to.Length; j++)
            {
                var change = diagonal + (char.ToUpperInvariant(from[i - 1]) == char.ToUpperInvariant(to[j - 1]) ? 0 : 1);
                diagonal = row[j];
                row[j] = Math.Min(change, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
