namespace Quorvex.Battle;

/// <summary>The figures of the game configuration that battles read.</summary>
public sealed class BattleConfig(AutoGen.GameConfig config)
{
    private readonly double[] generateRate = [config.CrystalGenerateRate, config.CrystalGenerateRate2v2];
    private readonly double[] doubleGenerateRate = [config.DoubleCrystalGenerateRate, config.DoubleCrystalGenerateRate2v2];
    private readonly int[] crystalLimit = [config.CrystalLimit, config.CrystalLimit2v2];
    private readonly int[] defaultCrystal = [config.DefaultCrystal, config.DefaultCrystal2v2];

    public double TotalTime { get; } = config.TotalTime;
    public double DoubleCrystalTime { get; } = config.DoubleCrystalTime;
    public double ExtraTime { get; } = config.ExtraTime;

    public FInt32 RebuildPathTime { get; } = new(config.RebuildPathTime);
    public int MaxReachRangeTurn { get; } = config.MaxReachRangeTurn;
    public FInt32 CanntMoveDistanceSqr { get; } = new(config.CanntMoveDistance * config.CanntMoveDistance);
    public float CollisionUnitPush { get; } = (float)config.CollisionUnitPush;
    public float CollisionCenterPush { get; } = (float)config.CollisionCenterPush;
    public float CollisionBoundPush { get; } = (float)config.CollisionBoundPush;
    public double DevilGuardsDeployRadius { get; } = config.DevilGuardsDeployRadius;

    public double BrilliantTimeCoeff { get; } = config.BrilliantTimeCoeff;
    public double BrilliantScoreDiffCoeff { get; } = config.BrilliantScoreDiffCoeff;
    public double BrilliantHpDiffCoeff { get; } = config.BrilliantHpDiffCoeff;
    public double BrilliantLegendCardCoeff { get; } = config.BrilliantLegendCardCoeff;

    /// <summary>Seconds for a crystal.</summary>
    public double CrystalGenerateRate(int players) => generateRate[Team(players)];
    public double DoubleCrystalGenerateRate(int players) => doubleGenerateRate[Team(players)];
    public int CrystalLimit(int players) => crystalLimit[Team(players)];
    public int DefaultCrystal(int players) => defaultCrystal[Team(players)];

    private static int Team(int players) => players == 2 ? 0 : 1;
}
