/*
 * Fills one row with a league's figures and opens the join window or the prize window for it.
 * Assign has to run before a click can be answered: both handlers read the stored league when they
 * run, so a row that is assigned again acts on its latest entry.
 */
namespace Quorvex.Game;

/// <summary>A league in a list: who hosts it, when, for how many, and what it costs to join.</summary>
public sealed class UILeagueView : Component
{
    [Slot] private Image m_Pennant;
    [Slot] private Node m_Lock;
    [Slot] private Label m_TitleText, m_HostText, m_TimeText, m_PlayersText, m_ScaleText, m_FeeText;
    [Slot] private UIGuildMark m_HostMark;
    [Slot] private Button m_JoinButton;

    private KSLeagueView league = null!;

    public void Assign(KSLeagueView entry)
    {
        league = entry;
        var view = entry.View;
        m_Pennant.Sprite = LeagueTexts.Pennant(view.LeagueID);
        m_Lock.Active = view.HasPassword;
        m_TitleText.Text = QXLocalization.FixDynamic(view.Title);
        m_HostText.Text = LeagueTexts.Host(view);
        m_HostMark.Assign(view.HostAccountGuildIconBg, view.HostAccountGuildIcon);
        m_TimeText.Text = LeagueTexts.Countdown(view);
        m_PlayersText.Text = $"{view.ParticipantCnt}";
        // The sign of the ID is dropped for the number shown, so -12 and 12 both read as 12.
        m_ScaleText.Text = $"{LeagueTexts.Size(view)}, {QXLocalization.Get(KSGlobalString.REVIEW_RECORDNUMBER, Math.Abs(view.LeagueID))}";
        SetJoinFee(view.RegistrationFee);
        // Without an account, or with a negative LeagueID in it, the pattern fails and the row
        // offers no joining.
        m_JoinButton.Node.Active = QXClient.Account is { LeagueID: >= 0 };
    }

    public void SetJoinFee(int fee) => m_FeeText.Text = Text.Of($"{fee:N0} <sprite=0>");

    /// <summary>The window that joins it has a button of its own.</summary>
    public void HideButton() => m_JoinButton.Node.Active = false;

    protected override void OnCreate()
    {
        m_JoinButton.Click.Add(() => UILobby.Instance?.ShowLeagueJoinWindow(league.View.LeagueID));
        Node.Get<Button>()?.Click.Add(() => UILobby.Instance?.ShowLeagueRewardDetails(league.View.LeagueID));
    }
}
