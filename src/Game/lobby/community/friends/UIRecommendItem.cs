/*
 * Adds crowns and tickets to the row of an invited friend, with ShowOnly keeping one of four
 * states visible: loading until a reward info arrives, then the state that fits the reward.
 */
using AutoGen;

namespace Quorvex.Game;

/// <summary>Somebody who came by the player's invitation, with the tickets that he brings.</summary>
public sealed class UIRecommendItem : UIFriendActivityItem
{
    private const float CrownsWanted = 10;

    [Slot] private Label m_RewardText, m_CrownText;
    [Slot] private Image _10Star;
    [Slot] private Button m_ReceiveButton;
    [Slot] private Node _10StarState, _GotState, _LoadingState;

    public override void Assign(RecommendView view)
    {
        // Must precede base.Assign, which overwrites PlayerID; the same friend assigned again
        // keeps his state.
        if (PlayerID != view.PlayerID)
            ShowOnly(_LoadingState);
        base.Assign(view);
    }

    public void SetRecommendInfo(KSRecommendInfo info)
    {
        // 4 crowns fill 0.4 of the image; 0, or 10 and more, leave it empty.
        _10Star.Fill = info.Crown is >= 1 and < (int)CrownsWanted ? info.Crown / CrownsWanted : 0;
        m_CrownText.Text = $"{info.Crown}/{CrownsWanted}";
        m_RewardText.Text = QXLocalization.Get(KSGlobalString.FRIEND_TICKETS, info.Reward);
        // The sign decides: 3 offers the button, 0 shows the got state, -1 the crowns.
        ShowOnly(info.Reward switch { 0 => _GotState, < 0 => _10StarState, _ => m_ReceiveButton.Node });
    }

    /// <summary>His tickets were taken, if he had any.</summary>
    public void SetReceived()
    {
        // Rows still loading or short of crowns keep their state when tickets are collected from
        // all.
        if (m_ReceiveButton.Node.Active)
            ShowOnly(_GotState);
    }

    protected override void OnCreate() => m_ReceiveButton.Click.Add(() => UILobby.Instance?.RecommendReceive(PlayerID));

    private void ShowOnly(Node state)
    {
        foreach (var other in (Node[])[m_ReceiveButton.Node, _10StarState, _GotState, _LoadingState])
            other.Active = other == state;
    }
}
