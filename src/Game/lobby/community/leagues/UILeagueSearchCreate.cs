namespace Quorvex.Game;

/// <summary>Leagues that can be joined, those with a certain title, and the way to one's own.</summary>
public sealed class UILeagueSearchCreate : UILeagueTab
{
    private const int InfoWidth = 600;

    [Slot] private UIRowList _LeagueListController;
    [Slot] private TextInput _InputField;
    [Slot] private Button m_SearchButton, _CreateBtn, _InfoButton;
    [Slot] private Node m_EmptyObject, m_CreateFoot;
    [Slot] private Label m_HeadText;

    protected override void Refresh() => OnGUISearch();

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
        m_HeadText.Text = QXLocalization.Get(string.IsNullOrWhiteSpace(keyword) ? KSGlobalString.LEAGUE_OPEN_NOW : KSGlobalString.SEARCH_RESULTS);
        _LeagueListController.Show(ask.data!, static (UILeagueView row, KSLeagueView league) => row.Assign(league));
        m_EmptyObject.Active = ask.data!.Count == 0;
    }
}
