namespace Quorvex.Battle;

/// <summary>Looks for a unit on the field, and may then count the units around it.</summary>
public sealed class QXStrCondTarget(QXStrategy strategy, StrategyConditionDef def) : QXStrategyCond(strategy)
{
    // How the unit is selected.
    private const int AtRandom = 0, ByHP = 1, ByCoreDistance = 2;

    // What is counted around it.
    private const int Nothing = 0, Units = 1, UnitsOfKind = 2;

    private const int HPShare = 0, HPPoints = 1, OwnCores = 0, AnyUnit = 0;

    private readonly TargetPlayers players = new(strategy.ownerAI, def.Parameter1);
    private readonly TargetPlayers attachedPlayers = new(strategy.ownerAI, def.AttachedPara1);

    private int m_CollectionType => def.Parameter2;
    private int m_CollectionValue => def.Parameter3;
    private KSGlobalEnum.CARD_DEPLOY_RULE m_CollectionArea => (KSGlobalEnum.CARD_DEPLOY_RULE)def.Parameter4;
    private int m_SelectType => def.Parameter5;
    private int m_SelectType2 => def.Parameter6;
    private int m_SelectOpMethod => def.Parameter7;
    private int m_SelectValue => def.Parameter8;

    internal override bool CheckCondition()
    {
        using var found = Sim.Pools.Units.Rent();
        UnitSearch.DoCollectionTargets(AI, found, players, m_CollectionType, m_CollectionValue, m_CollectionArea);
        return found.Count > 0 && DoSelection(found) is { } unit && DoAttachedCond(unit);
    }

    private KSQuorvexAI? DoSelection(List<KSQuorvexAI> found) => m_SelectType switch
    {
        AtRandom => AI.Random.NextItem(found),
        ByHP => SelectByHP(found),
        ByCoreDistance => SelectByCoreDistance(found),
        _ => null,
    };

    private KSQuorvexAI? SelectByHP(List<KSQuorvexAI> found)
    {
        StableSort.Sort(found, new QXHPComparer(highestFirst: true), AI.RandomTie);
        for (var i = 0; i < found.Count; i++)
            if (Measure(found[i].HP) is { } hp && IsSelected(hp))
                return found[i];
        return null;

        // In ten-thousandths of full health, or as it is.
        int? Measure(KSIntAttribute hp) => m_SelectType2 switch
        {
            HPShare when hp.m_Maxmal > 0 => (int)((float)hp.m_Current / hp.m_Maxmal * 10000),
            HPPoints => hp.m_Current,
            _ => null,
        };
    }

    private KSQuorvexAI? SelectByCoreDistance(List<KSQuorvexAI> found)
    {
        using var cores = Sim.Pools.Units.Rent();
        UnitSearch.CollectCores(Sim, cores, m_SelectType2 == OwnCores ? AI.ownerSide : AI.enemySide);
        if (cores.Count == 0) return AI.Random.NextItem(found);
        for (var i = 0; i < found.Count; i++)
        {
            var nearest = FInt32.MaxValue;
            for (var core = 0; core < cores.Count; core++)
                nearest = FInt32.Min(nearest, FVector3.DistanceSqu(found[i].Position, cores[core].Position));
            if (IsSelected(FInt32.Sqrt(nearest).ToInt())) return found[i];
        }
        return null;
    }

    private bool IsSelected(int measured) => Compare(measured, m_SelectOpMethod, m_SelectValue);

    private bool DoAttachedCond(KSQuorvexAI unit) => def.AttachedCondType switch
    {
        Nothing => true,
        Units => Compare(CountAround(unit, AnyUnit, AnyUnit), def.AttachedPara3, def.AttachedPara4),
        UnitsOfKind => Compare(CountAround(unit, def.AttachedPara3, def.AttachedPara4), def.AttachedPara5, def.AttachedPara6),
        _ => false,
    };

    private int CountAround(KSQuorvexAI unit, int kind, int value)
    {
        using var near = Sim.Pools.Units.Rent();
        var circle = new Ball(unit.Position, new((float)def.AttachedPara2));
        UnitSearch.DoCollectionTargets(Sim, near, attachedPlayers, kind, value, circle);
        return near.Count;
    }
}
