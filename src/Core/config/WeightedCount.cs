namespace Quorvex;

/// <summary>How many there are: always the same number, or one of several by their weights, as {"0":3,"1":1}.</summary>
public sealed class WeightedCount
{
    private WeightedCount(List<(int Count, int Weight)> choices) => Choices = choices;

    /// <summary>Never empty; content lists the least count first.</summary>
    public IReadOnlyList<(int Count, int Weight)> Choices { get; }

    public int First => Choices[0].Count;
    public int Last => Choices[^1].Count;

    /// <summary>In percent, how likely there are any. Where several counts are above 0, the first of them is told.</summary>
    public float Chance
    {
        get
        {
            if (First > 0) return 100;
            float any = 0, all = 0;
            foreach (var (count, weight) in Choices)
            {
                if (any == 0 && count > 0) any = weight;
                all += weight;
            }
            return all > 0 ? 100 * any / all : 0;
        }
    }

    /// <summary>None where the text has neither form.</summary>
    public static WeightedCount? Read(CoreObjectProxy record, string text)
    {
        if (RecordTexts.TryNumber(text, out var number)) return new([(number, 1)]);
        var choices = new List<(int, int)>();
        foreach (var choice in RecordTexts.Json(record, text).Members())
        {
            if (!RecordTexts.TryNumber(choice.Name, out var count) || !choice.Value.TryNumber(out var weight)) return null;
            choices.Add((count, weight));
        }
        return choices.Count > 0 ? new(choices) : null;
    }
}
