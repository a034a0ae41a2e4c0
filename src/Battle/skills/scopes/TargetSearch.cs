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

internal interface IArea
{
    bool Holds(KSQuorvexAI unit);
}

/// <summary>A ball around a point, which the body of a unit need only touch. Each step is rounded, so that all clients agree.</summary>
internal readonly struct Ball(FVector3 centre, FInt32 radius) : IArea
{
    private readonly float _x = centre.x.ToFloat(), _y = centre.y.ToFloat(), _z = centre.z.ToFloat(), _radius = radius.ToFloat();

    public bool Holds(KSQuorvexAI unit)
    {
        var position = unit.Position;
        float dx = _x - position.x.ToFloat(), dy = _y - position.y.ToFloat(), dz = _z - position.z.ToFloat();
        var reach = _radius + unit.MaxColliderEdge.ToFloat();
        return (float)((float)((float)(dx * dx) + (float)(dy * dy)) + (float)(dz * dz)) <= (float)(reach * reach);
    }
}

/// <summary>A lane along the field. Its second side is the height above the ground, as it always was.</summary>
internal readonly struct Lane(FVector3 centre, FInt32 width, FInt32 height) : IArea
{
    public bool Holds(KSQuorvexAI unit)
    {
        var offset = centre - unit.Position;
        return FInt32.Abs(offset.x) <= width / 2 && FInt32.Abs(offset.y) <= height / 2;
    }
}
