namespace Quorvex.Battle;

/// <summary>Collects units for a computer player. It only tests.</summary>
internal static class UnitSearch
{
    private const int ByUnit = 0, ByBuff = 1, ByCore = 2;

    /// <summary>Adds the units that a rule describes: flyers, those on the ground, then cores.</summary>
    /// <param name="kind">What <paramref name="value"/> is: a unit or 0, a buff, or 1 for none but phantom cores.</param>
    /// <param name="area">Where they must be; cores may be anywhere.</param>
    public static void DoCollectionTargets(
        QXNPCAI ai, List<KSQuorvexAI> result, TargetPlayers players, int kind, int value, KSGlobalEnum.CARD_DEPLOY_RULE area) =>
        DoCollectionTargets(ai.Sim, result, players, kind, value, new DeployArea(ai, kind == ByCore ? default : area));

    public static void DoCollectionTargets<TArea>(
        BattleSim sim, List<KSQuorvexAI> result, TargetPlayers players, int kind, int value, TArea area)
        where TArea : struct, IArea
    {
        var side = players.TargetPlayerID.Side;
        var search = sim.Units.NextSearch();
        if (kind != ByCore)
        {
            Add(sim.Units.AIMoveTypeMap(side, KSGlobalEnum.UNIT_MOVE_TYPE.FLY));
            Add(sim.Units.AIMoveTypeMap(side, KSGlobalEnum.UNIT_MOVE_TYPE.GROUND));
        }
        Add(sim.Units.AIUnitTypeMap(side, KSGlobalEnum.UNIT_TYPE.CORE));

        void Add(UnitList units)
        {
            for (var i = 0; i < units.Count; i++)
                if (players.Contains(units[i].PlayerID) && Is(units[i], kind, value))
                    UnitSearch.Add(result, units[i], area, search);
        }
    }

    /// <summary>Adds the enemies where a card may be put: flyers if it reaches them, cores, then those on the ground.</summary>
    public static void CollectEnemies(QXNPCAI ai, List<KSQuorvexAI> result, KSGlobalEnum.CARD_DEPLOY_RULE rule, bool flyersToo)
    {
        var (units, area) = (ai.Sim.Units, new DeployArea(ai, rule));
        var search = units.NextSearch();
        if (flyersToo) Add(units.AIMoveTypeMap(ai.enemySide, KSGlobalEnum.UNIT_MOVE_TYPE.FLY));
        Add(units.AIUnitTypeMap(ai.enemySide, KSGlobalEnum.UNIT_TYPE.CORE));
        Add(units.AIMoveTypeMap(ai.enemySide, KSGlobalEnum.UNIT_MOVE_TYPE.GROUND));

        void Add(UnitList list)
        {
            for (var i = 0; i < list.Count; i++)
                UnitSearch.Add(result, list[i], area, search);
        }
    }

    /// <summary>Adds all cores of a side.</summary>
    public static void CollectCores(BattleSim sim, List<KSQuorvexAI> result, int side)
    {
        var cores = sim.Units.AIUnitTypeMap(side, KSGlobalEnum.UNIT_TYPE.CORE);
        for (var i = 0; i < cores.Count; i++)
            if (!cores[i].IsDeadOrWillDestroy)
                result.Add(cores[i]);
    }

    private static void Add<TArea>(List<KSQuorvexAI> result, KSQuorvexAI unit, TArea area, int search) where TArea : struct, IArea
    {
        if (unit.FoundBySearch == search || unit.IsDeadOrWillDestroy || !area.Holds(unit)) return;
        unit.FoundBySearch = search;
        result.Add(unit);
    }

    private static bool Is(KSQuorvexAI unit, int kind, int value) => kind switch
    {
        ByUnit => value == 0 || unit.Def.ID == value,
        ByBuff => unit.Buffs.HasBuff(value),
        ByCore => value == 0 || (value == 1 && unit.Def.Phantom),
        _ => false,
    };
}
