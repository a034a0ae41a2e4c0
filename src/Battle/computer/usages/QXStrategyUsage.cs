namespace Quorvex.Battle;

/// <summary>What a rule does when it is chosen.</summary>
public abstract class QXStrategyUsage
{
    public enum Type { DELOPY_CARD, SELECT_CARD, TURN_CARD, EMOTETION, SPELL_CALCULATE, UNIT_STRATEGY, AMBUSH }

    public QXStrategy strategy { get; private set; } = null!;
    public StrategyUsageDef Def { get; private set; } = null!;
    public int priority { get; private protected set; }
    public int weight => Def.Weight;

    internal static QXStrategyUsage Create(QXStrategy strategy, StrategyUsageDef def)
    {
        QXStrategyUsage usage = (Type)def.Type switch
        {
            Type.SELECT_CARD => new QXStrUsageCardSelect(),
            Type.TURN_CARD => new QXStrUsageCardTurn(),
            Type.EMOTETION => new QXStrUsageEmote(),
            Type.SPELL_CALCULATE => new QXStrUsageDynamicSpell(),
            Type.UNIT_STRATEGY => new QXStrUsageDynamicUnit(),
            Type.AMBUSH => new QXStrUsageAmbush(),
            _ => new QXStrUsageCardDelopy(),
        };
        usage.Initial(strategy, def);
        return usage;
    }

    internal virtual void Initial(QXStrategy strategy, StrategyUsageDef def) =>
        (this.strategy, Def, priority) = (strategy, def, def.Priority);

    internal virtual bool CheckUsage() => true;
    internal virtual void Reset() { }

    /// <summary>A frame while it is chosen; true when it is done.</summary>
    internal virtual bool Update()
    {
        DoUse();
        return true;
    }

    internal virtual void FirstDo() { }
    internal virtual void DoUse() { }
}
