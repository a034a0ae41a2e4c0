using System.Collections;

namespace Quorvex.Game;

/// <summary>The player chooses a group of a league, and joins.</summary>
public sealed class UILeagueJoinWindow : UIAnimatedWindow
{
    private const float NoteTime = 2;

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
        JoinFeeText.Text = $"{(isHost ? 0 : league.RegistrationFee):N0} <sprite=0>";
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

    protected override void OnCreate()
    {
        base.OnCreate();
        PasswordInput.Hint = QXLocalization.Get(KSGlobalString.LEAGUE_PASSWORD);
        for (var i = 0; i < GroupCells.Length; i++)
        {
            var group = i;
            GroupCells[i].Node.Get<Button>()?.Click.Add(() => Choose(group));
        }
        m_JoinButton.Click.Add(() =>
        {
            StopTasks();
            StartTask(Join());
        });
        m_PrizeButton.Click.Add(() => UILobby.Instance?.ShowLeagueRewardDetails(league.LeagueID));
    }

    private void Choose(int group)
    {
        SelectedGroupIdx = group;
        for (var i = 0; i < GroupCheckRoot.Length; i++)
            GroupCheckRoot[i].Active = GroupCells[i].IsOwn = i == group;
        GroupLimitRoot.Active = LeagueTexts.IsFull(league, group);
    }

    private IEnumerator Join()
    {
        if (GroupLimitRoot.Active)
        {
            yield return Note(QXLocalization.Get(KSGlobalString.LEAGUE_GROUP_FULL));
            yield break;
        }
        var password = PasswordRoot.Active ? PasswordInput.Text : "";
        var ask = UILobby.Ask(() => QXClient.JoinLeague(league.LeagueID, (uint)SelectedGroupIdx, password));
        yield return ask;
        if (ask.isError)
        {
            m_CloseButton?.Node.Active = true;
            yield return Note(ask.error switch
            {
                ErrorCode.ERROR_SHORT_OF_RESOURCE => QXLocalization.Get(KSGlobalString.SHOP_BUY_FAIL_3),
                ErrorCode.ERROR_UNAUTHORIZED => QXLocalization.Get(KSGlobalString.LEAGUE_WRONG_PASSWORD),
                var code => Text.Format(QXLocalization.Get(KSGlobalString.LEAGUE_NOT_JOINED), code),
            });
            yield break;
        }
        UILobby.Instance?.RefreshUserInfo();
        Close();
        UILeaguePage.Instance?.Refresh();
    }

    private static IEnumerator? Note(string text) => UIMessage.Instance?.Show(text, NoteTime, waitOthers: false);
}
