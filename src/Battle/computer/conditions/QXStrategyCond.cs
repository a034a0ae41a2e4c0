namespace Quorvex.Battle;

/// <summary>A condition of a rule. This kind never holds.</summary>
public class QXStrategyCond
{
    public enum Type { CD, RESOURCE, SCORE, RACE_SKILL, CARD_EXISTS, GAME_TIME, TARGET }

    public QXStrategy strategy { get; private set; } = null!;
    public StrategyConditionDef Def { get; private set; } = null!;

    /// <summary>What the last test said.</summary>
    public bool conditionFlag { get; internal set; }

    internal static QXStrategyCond Create(QXStrategy strategy, StrategyConditionDef def)
    {
        var condition = (Type)def.ConditionType switch
        {
            Type.CD => new QXStrCondCD(),
            Type.RESOURCE => new QXStrCondResource(),
            Type.SCORE => new QXStrCondScore(),
            Type.RACE_SKILL => new QXStrCondRaceSkill(),
            Type.CARD_EXISTS => new QXStrCondCardExists(),
            Type.GAME_TIME => new QXStrCondGameTime(),
            Type.TARGET => new QXStrCondTarget(),
            _ => new QXStrategyCond(),
        };
        condition.Initial(strategy, def);
        return condition;
    }

    internal virtual void Initial(QXStrategy strategy, StrategyConditionDef def) => (this.strategy, Def) = (strategy, def);
    internal virtual bool CheckCondition() => false;
    internal virtual void Reset() { }
    internal virtual void Update() { }
}
