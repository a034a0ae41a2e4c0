namespace Quorvex.Game;

/// <summary>How the league ended for the player, and the button that takes his prize. Without one there is no feast.</summary>
[Window("LEAGUE_REWARD_REDEEM_WINDOW")]
public sealed class UILeagueRewardRedeemWindow : UIAnimatedWindow
{
    [Slot] private Label MyRankText, RankSandDeltaText, GroupSandDeltaText;
    [Slot] private Node NoRewardWarningText, m_Confetti;
    [Slot] private Button m_RedeemButton;
    [Slot] private Sound m_PrizeSound;

    public void Show(int rank, int prize, int grpprize)
    {
        Show();
        MyRankText.Text = QXLocalization.Get(KSGlobalString.LEAGUE_PLACE, rank);
        RankSandDeltaText.Text = prize > 0 ? Text.Of($"+{prize:N0}") : "0";
        GroupSandDeltaText.Text = grpprize > 0 ? Text.Of($"+{grpprize:N0}") : "0";
        m_Confetti.Active = prize > 0 || grpprize > 0;
        NoRewardWarningText.Active = !m_Confetti.Active;
        m_RedeemButton.Node.GetBelow<Label>()?.Text = QXLocalization.Get(m_Confetti.Active ? KSGlobalString.MAIL_GOT : KSGlobalString.CONFIRM);
        if (m_Confetti.Active)
            KSAudioManager.Instance?.PlaySound(m_PrizeSound);
    }

    protected override void OnCreate() => m_RedeemButton.Click.Add(static () => UILobby.Instance?.TakeLeagueReward());
}
