namespace Quorvex.Battle;

/// <summary>Finds the point for a card. This kind takes the middle of the field.</summary>
public class QXStrategyPos
{
    public enum Type { TARGET, RANDOM, CHARACTERISTIC, SPELL }

    public QXStrategyUsage usage { get; private set; } = null!;
    public StrategyPositionDef Def { get; private set; } = null!;

    /// <summary>The last point chosen.</summary>
    public FVector3 targetPos { get; private protected set; }

    internal static QXStrategyPos Create(QXStrategyUsage usage, StrategyPositionDef def)
    {
        var position = (Type)def.PositionType switch
        {
            Type.TARGET => new QXStrPosTarget(),
            Type.RANDOM => new QXStrPosRandom(),
            Type.CHARACTERISTIC => new QXStrPosCharacteristic(),
            Type.SPELL => new QXStrPosSpell(),
            _ => new QXStrategyPos(),
        };
        position.Initial(usage, def);
        return position;
    }

    internal virtual void Initial(QXStrategyUsage usage, StrategyPositionDef def) => (this.usage, Def) = (usage, def);
    internal virtual bool DoChoosePos(QXBattleData.Card card) => true;
}
