using System.Collections;

namespace Quorvex.Game;

/// <summary>How the league ended for the player, and the button that takes his prize.</summary>
public sealed class UILeagueRewardRedeemWindow : UIAnimatedWindow
{
    private const float NoteTime = 2;

    [Slot] private Label MyRankText, RankSandDeltaText, GroupSandDeltaText;
    [Slot] private Node NoRewardWarningText;
    [Slot] private Button m_RedeemButton;

    private bool isProcessing, hasReward;

    public void Show(int rank, int prize, int grpprize)
    {
        Show();
        MyRankText.Text = Text.Format(QXLocalization.Get(KSGlobalString.LEAGUE_PLACE), rank);
        RankSandDeltaText.Text = prize > 0 ? $"+{prize:N0}" : "0";
        GroupSandDeltaText.Text = grpprize > 0 ? $"+{grpprize:N0}" : "0";
        hasReward = prize > 0 || grpprize > 0;
        NoRewardWarningText.Active = !hasReward;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RedeemButton.Click.Add(() =>
        {
            if (!isProcessing)
                StartTask(Redeem());
        });
    }

    private IEnumerator Redeem()
    {
        isProcessing = true;
        var league = QXClient.Account?.LeagueID ?? 0;
        var ask = UILobby.Ask(static () => QXClient.GetLeagueReward(true));
        yield return ask;
        isProcessing = false;
        if (ask.isError && hasReward)
            yield return UIMessage.Instance?.Show(Text.Format(QXLocalization.Get(KSGlobalString.LEAGUE_NO_PRIZE), ask.error), NoteTime, waitOthers: false);
        if (!ask.isError)
        {
            Prefs.Delete(UILeagueCreateWindow.PreferenceOf(league));
            Prefs.Save();
            UILobby.Instance?.RefreshUserInfo();
        }
        Close();
        UILeaguePage.Instance?.Refresh();
    }
}
