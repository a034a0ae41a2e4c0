namespace Quorvex.Battle;

/// <summary>Finds the cell for a card. This kind takes the middle of the field.</summary>
public class QXStrategyPos
{
    public enum Type { TARGET, RANDOM, CHARACTERISTIC, SPELL }

    internal QXStrategyPos(QXStrUsageCardDelopy usage)
    {
        this.usage = usage;
        targetPos = Sim.Grid.PointToGrid(0, 0);
    }

    public QXStrUsageCardDelopy usage { get; }

    /// <summary>The cell last chosen.</summary>
    public Byte2 targetPos { get; private set; }

    private protected QXNPCAI AI => usage.AI;
    private protected BattleSim Sim => usage.AI.Sim;

    internal static QXStrategyPos Create(QXStrUsageCardDelopy usage, StrategyPositionDef def) => (Type)def.PositionType switch
    {
        Type.TARGET => new QXStrPosTarget(usage, def),
        Type.RANDOM => new QXStrPosRandom(usage),
        Type.CHARACTERISTIC => new QXStrPosCharacteristic(usage),
        Type.SPELL => new QXStrPosSpell(usage),
        _ => new(usage),
    };

    /// <summary>Chooses the cell for the card of a slot; false when there is none.</summary>
    internal virtual bool DoChoosePos(int slot) => true;

    /// <summary>Takes the cell nearest to a point where the card may go.</summary>
    private protected bool DoGetTargetPos(int slot, FVector3 refPos)
    {
        switch (AI.Control.Shown(slot)!.Def.DeployRule)
        {
            case KSGlobalEnum.CARD_DEPLOY_RULE.DEVIL_ARMY when !HasCore: return false;
            // Dropped on a card, not on the field.
            case KSGlobalEnum.CARD_DEPLOY_RULE.CARD: return true;
            default:
                targetPos = AI.Control.Snap(slot, refPos.x.ToFloat(), refPos.z.ToFloat());
                return true;
        }
    }

    private bool HasCore
    {
        get
        {
            var cores = Sim.Units.AIUnitTypeMap(AI.ownerSide, KSGlobalEnum.UNIT_TYPE.CORE);
            for (var i = 0; i < cores.Count; i++)
                if (cores[i].PlayerID == AI.PlayerID)
                    return true;
            return false;
        }
    }
}
