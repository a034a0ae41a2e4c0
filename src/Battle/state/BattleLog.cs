namespace Quorvex.Battle;

/// <summary>Takes the lines that a battle or its content writes.</summary>
public interface IBattleLog
{
    void Write(string line);
}

public static class BattleLog
{
    public static IBattleLog None { get; } = new Silence();

    private sealed class Silence : IBattleLog
    {
        public void Write(string line) { }
    }
}

/// <summary>A broken record fails in every frame: each text is written once, and again with its count as that doubles.</summary>
internal sealed class RepeatedErrors(IBattleLog log)
{
    private readonly Dictionary<string, int> counts = [];

    public void Add(string text)
    {
        var count = counts[text] = counts.GetValueOrDefault(text) + 1;
        if (count == 1) log.Write(text);
        else if (int.IsPow2(count) && count >= 64) log.Write($"{text} ({count} times)");
    }
}
