namespace Quorvex.Battle;

/// <summary>Collects units for scopes and conditions. It only tests; who acts on the result does so afterwards.</summary>
internal static class TargetSearch
{
    /// <summary>Adds a player's units in an area: flyers if the skill reaches them, those on the ground, then cores.</summary>
    public static void Collect<TArea>(
        List<KSQuorvexAI> result, KSSkill skill, QXBattlePlayerID player, TArea area, KSScopeExcluded? excluded = null)
        where TArea : struct, IArea
    {
        var units = skill.Sim.Units;
        var search = units.NextSearch();
        if (skill.Def.AirFire == KSGlobalEnum.UNIT_ATTACK.FLY_GROUND)
            Add(result, units.AIMoveTypeMap(player.Side, KSGlobalEnum.UNIT_MOVE_TYPE.FLY), player, area, excluded, search);
        Add(result, units.AIMoveTypeMap(player.Side, KSGlobalEnum.UNIT_MOVE_TYPE.GROUND), player, area, excluded, search);
        Add(result, units.AIUnitTypeMap(player.Side, KSGlobalEnum.UNIT_TYPE.CORE), player, area, excluded, search);
    }

    /// <summary>Adds the player's units of one list, without those that the same search has taken already.</summary>
    public static void Add<TArea>(
        List<KSQuorvexAI> result, UnitList units, QXBattlePlayerID player, TArea area, KSScopeExcluded? excluded, int search)
        where TArea : struct, IArea
    {
        for (var i = 0; i < units.Count; i++)
        {
            var unit = units[i];
            if (unit.FoundBySearch == search || unit.PlayerID != player || unit.IsDeadOrWillDestroy || !area.Holds(unit)
                || excluded?.CheckExcluded(unit) == true) continue;
            unit.FoundBySearch = search;
            result.Add(unit);
        }
    }
}
