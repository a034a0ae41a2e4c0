namespace Quorvex.Battle;

/// <summary>Turns a played card into its units, and casts the card's special skills on them.</summary>
internal static class KSDeployAgent
{
    public static void Depoly(BattleSim sim, QXBattleData.Card card, Byte2 cell, QXBattlePlayerID playerID)
    {
        if (sim.Content.Unit(card.Def.CallID) is not { } def)
        {
            sim.LogError(
                $"[Depoly] CardID {card.CardID} CallID {card.Def.CallID} not found in BattleScene. Plz check card CallID & Preload Prefabs.");
            return;
        }
        // All of them have their places before the first is set up and casts.
        using var units = sim.Pools.Units.Rent();
        for (var i = 0; i < card.Def.Count; i++)
            units.Add(sim.Scene.Place(def, ref cell, card.Def.Count, i, playerID.Side));
        foreach (var unit in units)
            unit.Initial(playerID, card.Level, card.Def.MaxLV, unit.Position, card.Def.DeployTime);
        CastSpecialSkills(sim, card, sim.Grid.GridToFPoint(cell), playerID);
        if (units.Count > 0) sim.Scene.ShowDeployBar(units[0], cell);
    }

    private static void CastSpecialSkills(BattleSim sim, QXBattleData.Card card, FVector3 target, QXBattlePlayerID playerID)
    {
        foreach (var id in card.Def.SpecialSkillIDs)
            if (sim.Content.Skill(id) is { } skill)
                new KSCardSkill(sim, skill, playerID, card) { targetPos = target }.CheckConditionThenCast();
    }
}
