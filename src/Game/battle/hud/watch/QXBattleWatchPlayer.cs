using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The cards that one player has shown so far.</summary>
public sealed class QXBattleWatchPlayer : Component
{
    [Slot] private QXBattleWatchCard[] m_DeployCards = [];

    /// <summary>The special side of a card takes its place.</summary>
    public void OnDeploy(QXBattleData.Card card)
    {
        foreach (var slot in m_DeployCards)
            if (!slot.HasDeploy || slot.Contains(card))
            {
                slot.Assign(card);
                return;
            }
    }

    public void Refresh()
    {
        foreach (var slot in m_DeployCards)
            if (slot.HasDeploy)
                slot.Refresh();
    }
}
