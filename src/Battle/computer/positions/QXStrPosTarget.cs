namespace Quorvex.Battle;

/// <summary>By a unit on the field: at it, in the far corner, at a cell of a pattern, or on its way to the enemy.</summary>
public sealed class QXStrPosTarget : QXStrategyPos
{
    // How the unit is selected.
    private const int AtRandom = 0, LowestHP = 1, HighestHP = 2, NearestToOwnCore = 3, FarthestFromOwnCore = 4,
        NearestToEnemyCore = 5, FarthestFromEnemyCore = 6;

    // What becomes of its position.
    private const int AtUnit = 0, OnPattern = 1, TowardsCore = 2;

    private readonly StrategyPositionDef def;
    private readonly TargetPlayers players;
    private readonly int[] m_GridPosNumList;
    private readonly bool isBroken;

    private int m_CollectionType => def.Parameter2;
    private int m_CollectionValue => def.Parameter3;
    private KSGlobalEnum.CARD_DEPLOY_RULE m_CollectionArea => (KSGlobalEnum.CARD_DEPLOY_RULE)def.Parameter4;
    private int m_SelectTargetType => def.Parameter5;
    private int m_SelectPosType => def.Parameter6;
    private int m_SelectPosValue => def.Parameter7.Int;

    internal QXStrPosTarget(QXStrUsageCardDelopy usage, StrategyPositionDef def) : base(usage)
    {
        this.def = def;
        players = new(AI, def.Parameter1);
        m_GridPosNumList = def.Parameter6 == OnPattern ? QXBattleData.SplitID(def.Parameter7.Text) : [];
        isBroken = def.Parameter6 != OnPattern && !def.Parameter7.IsInt;
        if (isBroken) Sim.LogError($"QXStrPosTarget [{def.ID}] Parameter7[{def.Parameter7}] is no number: it places nothing.");
    }

    internal override bool DoChoosePos(int slot)
    {
        if (isBroken) return false;
        using var found = Sim.Pools.Units.Rent();
        UnitSearch.DoCollectionTargets(AI, found, players, m_CollectionType, m_CollectionValue, m_CollectionArea);
        return found.Count > 0 && DoSelectionTarget(found) is { } target && DoSelectionPos(target) is { } point
            && DoGetTargetPos(slot, point);
    }

    private KSQuorvexAI? DoSelectionTarget(List<KSQuorvexAI> found)
    {
        if (found.Count == 1) return found[0];
        switch (m_SelectTargetType)
        {
            case AtRandom: return AI.Random.NextItem(found);
            case LowestHP or HighestHP:
                StableSort.Sort(found, new QXHPComparer(highestFirst: m_SelectTargetType == HighestHP), AI.RandomTie);
                return found[0];
            case NearestToOwnCore: return ByCores(found, AI.ownerSide, farthest: false);
            case FarthestFromOwnCore: return ByCores(found, AI.ownerSide, farthest: true);
            case NearestToEnemyCore: return ByCores(found, AI.enemySide, farthest: false);
            case FarthestFromEnemyCore: return ByCores(found, AI.enemySide, farthest: true);
            default: return null;
        }
    }

    /// <summary>The unit of the shortest or longest of all ways to a core.</summary>
    private KSQuorvexAI ByCores(List<KSQuorvexAI> found, int side, bool farthest)
    {
        using var cores = Sim.Pools.Units.Rent();
        UnitSearch.CollectCores(Sim, cores, side);
        var (target, best) = (found[0], farthest ? FInt32.Zero : FInt32.MaxValue);
        for (var core = 0; core < cores.Count; core++)
            for (var i = 0; i < found.Count; i++)
            {
                var distance = FVector3.DistanceSqu(found[i].Position, cores[core].Position);
                if (farthest ? distance <= best : distance >= best) continue;
                (target, best) = (found[i], distance);
            }
        return target;
    }

    private FVector3? DoSelectionPos(KSQuorvexAI target) => (m_SelectPosType, m_SelectPosValue) switch
    {
        (AtUnit or TowardsCore, 0) => target.Position,
        (AtUnit, 1) => FarthestCorner(target.Position),
        (OnPattern, _) => m_GridPosNumList.Length == 0
            ? target.Position
            : Sim.Grid.GridToFPoint(ConvertGridNum(AI.Random.NextItem(m_GridPosNumList), target)),
        (TowardsCore, _) => NearestEnemyCore(target.Position) is { } core
            ? target.Position + (core - target.Position).Normalized * (FInt32)m_SelectPosValue
            : null,
        _ => null,
    };

    /// <summary>The cell of a pattern drawn for side 0 and a unit in the left half: it is mirrored for the others.</summary>
    private Byte2 ConvertGridNum(int gridNum, KSQuorvexAI target)
    {
        var grid = Sim.Grid;
        var row = Math.Clamp(gridNum / grid.Width, 0, grid.Height - 1);
        var column = Math.Clamp(gridNum % grid.Width, 0, grid.Width - 1);
        if (grid.FPointToGrid(target.Position).x >= grid.Width / 2) column = grid.Width - 1 - column;
        if (AI.ownerSide != 0) row = grid.Height - 1 - row;
        return new((byte)column, (byte)row);
    }

    private FVector3 FarthestCorner(FVector3 from)
    {
        var (right, top) = ((byte)(Sim.Grid.Width - 1), (byte)(Sim.Grid.Height - 1));
        var (corner, best) = (FVector3.Zero, FInt32.Zero);
        foreach (var cell in (ReadOnlySpan<Byte2>)[new(0, 0), new(right, 0), new(0, top), new(right, top)])
        {
            var point = Sim.Grid.GridToFPoint(cell);
            if (FVector3.DistanceSqu(point, from) <= best) continue;
            (corner, best) = (point, FVector3.DistanceSqu(point, from));
        }
        return corner;
    }

    private FVector3? NearestEnemyCore(FVector3 from)
    {
        using var cores = Sim.Pools.Units.Rent();
        UnitSearch.CollectCores(Sim, cores, AI.enemySide);
        if (cores.Count == 0) return null;
        StableSort.Sort(cores, new QXDistanceComparer(from, nearestFirst: true), AI.RandomTie);
        return cores[0].Position;
    }
}
