namespace Quorvex.Game;

/// <summary>The place of the race card, where a card set aside waits too.</summary>
public sealed class QXBattleCardSlotMain : QXBattleCardSlot
{
    [Slot(Optional = true)] private Label? m_RaceText;

    public void RefreshRace(KSGlobalEnum.RACE_TYPE race) =>
        m_RaceText?.Text = QXLocalization.Get(KSGlobalString.BATTLE_RACE_HUMAN + (int)race * 100000);
}
