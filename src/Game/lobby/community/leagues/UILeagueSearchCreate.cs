namespace Quorvex.Game;

/// <summary>Leagues that can be joined, those with a certain title, and the way to one's own.</summary>
public sealed class UILeagueSearchCreate : UILeagueTab
{
    private const int InfoWidth = 600;

    [Slot] private UIRowList _LeagueListController;
    [Slot] private TextInput _InputField;
    [Slot] private Button m_SearchButton, _CreateBtn, _InfoButton;
    [Slot] private Node m_EmptyObject, m_OthersObject, m_CreateFoot;
    [Slot] private Label m_HeadText;

    /// <summary>Whoever has a league can join no other one. He sees those that he asks for.</summary>
    protected override void Refresh()
    {
        if (QXClient.Account is not { LeagueID: < 0 })
        {
            OnGUISearch();
            return;
        }
        StopTasks();
        Show("", []);
        (m_EmptyObject.Active, m_OthersObject.Active) = (false, true);
    }

    protected override void OnCreate()
    {
        this.Follow(() => m_CreateFoot.Active = QXClient.Account is { LeagueID: >= 0 });
        _InputField.Hint = QXLocalization.Get(KSGlobalString.LEAGUE_SEARCH_HINT);
        m_SearchButton.Click.Add(OnGUISearch);
        _InputField.Submit.Add(_ => OnGUISearch());
        _CreateBtn.Click.Add(static () => UILobby.Instance?.ShowLeagueCreateWindow());
        _InfoButton.Click.Add(() => UILobby.Instance?.ShowGenericInfoWindow(
            KSGlobalString.LEAGUE_HELP_TITLE, KSGlobalString.LEAGUE_HELP, InfoWidth, (UiNode)_InfoButton.Node));
    }

    private void OnGUISearch()
    {
        StopTasks();
        StartTask(Search(_InputField.Text));
    }

    private IEnumerator Search(string keyword)
    {
        var ask = UILobby.Ask(() => string.IsNullOrWhiteSpace(keyword) ? QXClient.QueryRecommendedLeague() : QXClient.QueryLeague(keyword));
        yield return ask;
        if (ask.isError)
        {
            Log.Write($"Failed on query league by keyword. EC({ask.error})");
            yield break;
        }
        Show(QXLocalization.Get(string.IsNullOrWhiteSpace(keyword) ? KSGlobalString.LEAGUE_OPEN_NOW : KSGlobalString.SEARCH_RESULTS), ask.data!);
        (m_EmptyObject.Active, m_OthersObject.Active) = (ask.data!.Count == 0, false);
    }

    private void Show(string heading, List<KSLeagueView> leagues)
    {
        m_HeadText.Text = heading;
        _LeagueListController.Show(leagues, static (UILeagueView row, KSLeagueView league) => row.Assign(league));
    }
}
