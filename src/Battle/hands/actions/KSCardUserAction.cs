/*
 * Carries a slot in Caster, not in CardIndex, and Do passes it with the action type to the card
 * system.
 */
namespace Quorvex.Battle;

/// <summary>A card is selected or turned.</summary>
public static class KSCardUserAction
{
    public static KSLSAction Create(QXBattlePlayerID playerId, byte action, int slot) =>
        new() { ActionType = action, PlayerID = playerId, Caster = (short)slot };

    internal static void Do(BattleSim sim, KSLSAction action) =>
        sim.Cards.OnUserAction(action.PlayerID.Index, action.ActionType, action.Caster);
}
