namespace Quorvex.Battle;

/// <summary>How a computer player plays: the range of its rules' levels, and how often it looks at them.</summary>
public sealed record NpcSettings(int MinAILevel, int MaxAILevel)
{
    public FInt32 StrategyCheckingInterval { get; init; } = FInt32.One;

    public static NpcSettings Of(AutoGen.TrainingAI opponent) => new(opponent.MinAILevel, opponent.MaxAILevel);
}
