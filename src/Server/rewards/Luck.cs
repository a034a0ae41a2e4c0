namespace Quorvex.Server;

/// <summary>Dice for one purpose. The same seed throws the same numbers, whatever else happens.</summary>
public sealed class Luck(int seed) : KSRandom(seed)
{
    public bool Happens(int tenThousandths) => Next(KSChestConfigDataCenter.Certain) < tenThousandths;

    public int Between(int least, int most) => most > least ? Range(least, most + 1) : least;

    public T Weighted<T>(IReadOnlyList<(T Value, int Weight)> choices)
    {
        var at = Next(choices.Sum(choice => choice.Weight));
        foreach (var (value, weight) in choices)
            if ((at -= weight) < 0) return value;
        return choices[^1].Value;
    }

    /// <summary>Draws one and takes it out.</summary>
    public T Take<T>(List<T> from)
    {
        var at = Next(from.Count);
        var taken = from[at];
        from.RemoveAt(at);
        return taken;
    }
}
