using AutoGen;

namespace Quorvex.Game;

/// <summary>The groups of a league: their ranking, or their names while a host chooses them.</summary>
[Window("LEAGUE_GROUPS_WINDOW")]
public sealed class UILeagueGroupsWindow : UIAnimatedWindow
{
    [Slot] private Node GroupSubtitlesRoot, GroupRankingRoot;
    [Slot] private TextInput[] GroupSubtitleInputs = [];
    [Slot] private UILeagueGroupRow[] GroupRankingNodes = [];

    /// <summary>Not the window's own close button: names that do not fit keep it open.</summary>
    [Slot] private Button m_DoneButton;

    private Action<string[]>? changed;

    public void ShowForSubtitleEditing(string[] names, Action<string[]> changed)
    {
        Open(KSGlobalString.LEAGUE_GROUPS, changed);
        for (var i = 0; i < GroupSubtitleInputs.Length; i++)
        {
            GroupSubtitleInputs[i].Node.Active = i < names.Length;
            GroupSubtitleInputs[i].Limit = KSGameConfigDataCenter.GConfig.LeagueMaxGroupNameLength;
            GroupSubtitleInputs[i].Text = names.ElementAtOrDefault(i) ?? "";
        }
    }

    public void ShowForRanking(LeagueView view)
    {
        Open(KSGlobalString.LEAGUE_RANKING, null);
        var groups = LeagueTexts.Ranking(view);
        for (var i = 0; i < GroupRankingNodes.Length; i++)
        {
            GroupRankingNodes[i].Node.Active = i < groups.Count;
            if (i < groups.Count)
                GroupRankingNodes[i].Show(groups[i], i + 1, isOwn: QXClient.Account?.LeagueID == view.LeagueID && QXClient.Account.LeagueSubGroup == groups[i].Index);
        }
    }

    protected override void OnCreate() => m_DoneButton.Click.Add(OnCloseBtnClick);

    private void Open(int title, Action<string[]>? changed)
    {
        Show();
        this.changed = changed;
        m_TitleText?.Text = QXLocalization.Get(title);
        (GroupSubtitlesRoot.Active, GroupRankingRoot.Active) = (changed is not null, changed is null);
    }

    private void OnCloseBtnClick()
    {
        if (changed is not null)
        {
            var longest = KSGameConfigDataCenter.GConfig.LeagueMaxGroupNameLength;
            var names = GroupSubtitleInputs.Where(static input => input.Node.Active).Select(static input => input.Text).ToArray();
            if (names.Any(name => string.IsNullOrWhiteSpace(name) || name.Length > longest) || names.Distinct().Count() < names.Length)
            {
                UIMessage.Hint(KSGlobalString.LEAGUE_BAD_NAMES, longest);
                return;
            }
            if (names.Select(PublicText.FaultOf).FirstOrDefault(static fault => fault != 0) is not 0 and var fault)
            {
                UIMessage.Hint(fault);
                return;
            }
            changed(names);
        }
        Close();
    }
}
