/*
 * Hands each shown card to the panel for that place on the screen, shows how many are watching,
 * and sends a spectator's cheer for either side to the server. Both sides share one pause between
 * cheers.
 */
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>What spectators see beside the field: the cards shown so far, and how many are watching.</summary>
public sealed class QXBattleWatchHUD : Component
{
    private const double CheerPause = 5;

    /// <summary>By place on the screen.</summary>
    [Slot] private QXBattleWatchPlayer[] m_Players = [];
    [Slot] private Label m_WatchCount;

    private double m_LastAudienceActionTime;

    public void OnDeploy(int iPlayerIdx, QXBattleData.Card card)
    {
        // As an unsigned number -1 becomes huge, so this one test drops negative places as well as
        // those past the end.
        if ((uint)iPlayerIdx < (uint)m_Players.Length)
            m_Players[iPlayerIdx].OnDeploy(card);
    }

    public void Refresh()
    {
        foreach (var player in m_Players)
            player.Refresh();
        m_WatchCount.Text = Numbers.Text(QXBattleData.Instance.WatchCount);
    }

    private void OnHomeCheer() => CheerFor(QXBattleData.Instance.MainSide);

    private void OnRoadCheer() => CheerFor(QXBattleData.Instance.OppSide);

    private void CheerFor(int side)
    {
        if (Clock.Real - m_LastAudienceActionTime <= CheerPause)
            return;
        m_LastAudienceActionTime = Clock.Real;
        QXClient.NetMatchAudienceAction((AudienceAction)side);
    }
}
