namespace Quorvex.Battle;

/// <summary>A condition of a rule. This kind never holds.</summary>
public class QXStrategyCond(QXStrategy strategy)
{
    public enum Type { CD, RESOURCE, SCORE, RACE_SKILL, CARD_EXISTS, GAME_TIME, TARGET }

    private protected enum Operator { LessThan, LessThanOrEqualTo, EqualTo, GreaterThanOrEqualTo, GreaterThan }

    public QXStrategy strategy { get; } = strategy;

    /// <summary>What the last test said.</summary>
    public bool conditionFlag { get; internal set; }

    private protected QXNPCAI AI => strategy.ownerAI;
    private protected BattleSim Sim => strategy.ownerAI.Sim;

    internal static QXStrategyCond Create(QXStrategy strategy, StrategyConditionDef def) => (Type)def.ConditionType switch
    {
        Type.CD => new QXStrCondCD(strategy, def),
        Type.RESOURCE => new QXStrCondResource(strategy, def),
        Type.SCORE => new QXStrCondScore(strategy, def),
        Type.RACE_SKILL => new QXStrCondRaceSkill(strategy, def),
        Type.CARD_EXISTS => new QXStrCondCardExists(strategy, def),
        Type.GAME_TIME => new QXStrCondGameTime(strategy, def),
        Type.TARGET => new QXStrCondTarget(strategy, def),
        _ => new(strategy),
    };

    internal virtual bool CheckCondition() => false;

    /// <summary>A usage of the rule has ended.</summary>
    internal virtual void Reset() { }

    /// <summary>Time has gone by.</summary>
    internal virtual void Advance(int frames) { }

    private protected static bool Compare(int measured, int operatorCode, int configured) => (Operator)operatorCode switch
    {
        Operator.LessThan => measured < configured,
        Operator.LessThanOrEqualTo => measured <= configured,
        Operator.GreaterThanOrEqualTo => measured >= configured,
        Operator.GreaterThan => measured > configured,
        _ => measured == configured,
    };
}
