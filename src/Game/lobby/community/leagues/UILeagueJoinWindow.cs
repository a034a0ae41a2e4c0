namespace Quorvex.Game;

/// <summary>The player chooses a group of a league, and joins.</summary>
[Window("LEAGUE_JOIN_WINDOW")]
public sealed class UILeagueJoinWindow : UIAnimatedWindow
{
    [Slot] private UILeagueView JoiningLeagueView;
    [Slot] private UILeagueGroup[] GroupCells = [];
    [Slot] private Node[] GroupCheckRoot = [];
    [Slot] private Node PasswordRoot, GroupLimitRoot;
    [Slot] private TextInput PasswordInput;
    [Slot] private Label JoinFeeText;
    [Slot] private Button m_JoinButton, m_PrizeButton;

    private AutoGen.LeagueView league = null!;
    private int SelectedGroupIdx;

    public void Show(KSLeagueView entry, bool canAbort)
    {
        Show();
        league = entry.View;
        m_CloseButton?.Node.Active = canAbort;
        var isHost = league.HostAccountID == QXClient.Account?.ID.ID;
        JoiningLeagueView.Assign(entry);
        JoiningLeagueView.HideButton();
        JoinFeeText.Text = Text.Of($"{(isHost ? 0 : league.RegistrationFee):N0} <sprite=0>");
        PasswordRoot.Active = league.HasPassword && !isHost;
        PasswordInput.Text = "";
        var groups = LeagueTexts.Groups(league);
        for (var i = 0; i < GroupCells.Length; i++)
        {
            GroupCells[i].Node.Active = i < groups.Count;
            if (i < groups.Count)
                GroupCells[i].Show(groups[i] with { Score = groups[i].Players });
        }
        Choose(0);
    }

    /// <summary>Nobody has to stay who cannot join.</summary>
    public void AllowAbort() => m_CloseButton?.Node.Active = true;

    protected override void OnCreate()
    {
        PasswordInput.Hint = QXLocalization.Get(KSGlobalString.LEAGUE_PASSWORD);
        PasswordInput.Limit = KSGameConfigDataCenter.GConfig.LeagueMaxPasswordLength;
        for (var i = 0; i < GroupCells.Length; i++)
        {
            var group = i;
            GroupCells[i].Node.Get<Button>()?.Click.Add(() => Choose(group));
        }
        m_JoinButton.Click.Add(Join);
        m_PrizeButton.Click.Add(() => UILobby.Instance?.ShowLeagueRewardDetails(league.LeagueID));
    }

    private void Choose(int group)
    {
        SelectedGroupIdx = group;
        for (var i = 0; i < GroupCheckRoot.Length; i++)
            GroupCheckRoot[i].Active = GroupCells[i].IsOwn = i == group;
        GroupLimitRoot.Active = LeagueTexts.IsFull(league, group);
    }

    private void Join()
    {
        if (GroupLimitRoot.Active) UIMessage.Hint(KSGlobalString.LEAGUE_GROUP_FULL);
        else UILobby.Instance?.JoinLeague(league.LeagueID, SelectedGroupIdx, PasswordRoot.Active ? PasswordInput.Text : "");
    }
}
