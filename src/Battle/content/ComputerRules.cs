namespace Quorvex.Battle;

/// <summary>
/// What computer players go by. A battle only sees the actions that come of it, so the fingerprint leaves it out: records
/// outlive a change of tactics.
/// </summary>
public sealed class ComputerRules
{
    public required double SpellsValue { get; init; }

    /// <summary>The rules that each card brings to its player.</summary>
    public required IReadOnlyDictionary<int, int[]> CardStrategies { get; init; }
    public required IReadOnlyDictionary<int, StrategyDef> Strategies { get; init; }
    public required IReadOnlyDictionary<int, StrategyConditionDef> Conditions { get; init; }
    public required IReadOnlyDictionary<int, StrategyPositionDef> Positions { get; init; }

    public StrategyDef? Strategy(int id) => Strategies.GetValueOrDefault(id);
    public StrategyConditionDef? Condition(int id) => Conditions.GetValueOrDefault(id);
    public StrategyPositionDef? Position(int id) => Positions.GetValueOrDefault(id);
}
