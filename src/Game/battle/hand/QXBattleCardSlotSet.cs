namespace Quorvex.Game;

/// <summary>Where a player's cards lie.</summary>
public sealed class QXBattleCardSlotSet : Component
{
    [Slot] internal QXBattleCardSlot[] m_HandSlots = [];
    [Slot] internal QXBattleCardSlot m_NextSlot;
    [Slot] internal QXBattleCardSlotMain m_MainSlot;
}
