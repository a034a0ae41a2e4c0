namespace Quorvex.Battle;

/// <summary>What a rule does when it is chosen.</summary>
public abstract class QXStrategyUsage(QXStrategy strategy, StrategyUsageDef def)
{
    public enum Type { DELOPY_CARD, SELECT_CARD, TURN_CARD, EMOTETION, SPELL_CALCULATE, UNIT_STRATEGY, AMBUSH }

    public QXStrategy strategy { get; } = strategy;
    public StrategyUsageDef Def { get; } = def;
    public int priority { get; private protected set; } = def.Priority;
    public int weight => Def.Weight;

    internal QXNPCAI AI => strategy.ownerAI;
    private protected PlayerControl Control => strategy.ownerAI.Control;

    internal static QXStrategyUsage Create(QXStrategy strategy, StrategyUsageDef def) => (Type)def.Type switch
    {
        Type.SELECT_CARD => new QXStrUsageCardSelect(strategy, def),
        Type.TURN_CARD => new QXStrUsageCardTurn(strategy, def),
        Type.EMOTETION => new QXStrUsageEmote(strategy, def),
        Type.SPELL_CALCULATE => new QXStrUsageDynamicSpell(strategy, def),
        Type.UNIT_STRATEGY => new QXStrUsageDynamicUnit(strategy, def),
        Type.AMBUSH => new QXStrUsageAmbush(strategy, def),
        _ => new QXStrUsageCardDelopy(strategy, def),
    };

    /// <summary>Whether it can be chosen now.</summary>
    internal virtual bool CheckUsage() => true;

    /// <summary>It was chosen.</summary>
    internal abstract void FirstDo();

    /// <summary>A frame while it is chosen; true when it is done.</summary>
    internal virtual bool Update() => true;

    /// <summary>It has ended.</summary>
    internal virtual void Reset() { }
}
