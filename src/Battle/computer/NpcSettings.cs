using System.Globalization;

namespace Quorvex.Battle;

/// <summary>How a computer player plays: the range of its rules' levels, and how often it looks at them.</summary>
public sealed record NpcSettings(int MinAILevel, int MaxAILevel)
{
    public static NpcSettings Default { get; } = new(0, 10);

    public FInt32 StrategyCheckingInterval { get; init; } = FInt32.One;

    /// <summary>Rules that it follows beside those of its cards, by the numbers of their records.</summary>
    public IReadOnlyList<int> DeckStrategy { get; init; } = [];

    /// <summary>Is told each thing that it does.</summary>
    public Action<QXStrategyUsage>? Watcher { get; init; }

    /// <summary>Tells the log by which skill each spell is rated.</summary>
    public bool OutputDebugLog { get; init; }

    public static NpcSettings Of(AutoGen.TrainingAI? opponent) =>
        opponent is null ? Default : new(opponent.MinAILevel, opponent.MaxAILevel);

    public static NpcSettings Of(AutoGen.ArenaConfig arena) =>
        Between(arena.AILevel) with { StrategyCheckingInterval = new(arena.AIPause) };

    /// <summary>For a match in which the computer sits in for a human, at the pace of his arena. Suspects meet a strong one.</summary>
    public static NpcSettings OfProtectedMatch(AutoGen.GameConfig config, AutoGen.ArenaConfig? arena, int suspect, int trophy)
    {
        if (suspect >= config.GuardianMatchMinSuspect) return new(40, 100);
        var levels = Between(trophy < config.ProtectMatchMinTrophy ? config.NewbieAILevel : config.ProtectMatchAILevel);
        return arena is null ? levels : levels with { StrategyCheckingInterval = Of(arena).StrategyCheckingInterval };
    }

    private static NpcSettings Between(string levels)
    {
        var ends = levels.Split(',');
        return new(int.Parse(ends[0], CultureInfo.InvariantCulture), int.Parse(ends[1], CultureInfo.InvariantCulture));
    }
}
