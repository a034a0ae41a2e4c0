using System.Collections;
using System.Globalization;
using System.Text.Json;
using AutoGen;

namespace Quorvex.Game;

/// <summary>The player founds a league, or changes his own before it begins.</summary>
public sealed class UILeagueCreateWindow : UIAnimatedWindow
{
    private const float NoteTime = 2;
    private const int MostGroups = 6;
    private const string PreparePreference = "LeaguePrepareIdx:";

    [Slot] private TextInput LeagueTitleInput, LeagueDescInput, LeaguePasswordInput, LeaguePasswordConfirmInput;
    [Slot] private Label LeagueGroupNumText, LeaguePreparingTimeText, LeagueDurationText, LeagueScaleText, LeagueJoinFeeText, LeagueHostFeeText;
    [Slot] private Button m_GroupsLess, m_GroupsMore, m_PrepareLess, m_PrepareMore, m_DurationLess, m_DurationMore, m_ScaleLess, m_ScaleMore;
    [Slot] private Button m_NamesButton, m_CreateButton, m_EditButton;

    /// <summary>What a league keeps from its founding on.</summary>
    [Slot] private Node[] ButtonsToSwitch = [];

    private LeagueView? edited;
    private string[] groups = [];
    private int prepare, duration, scale;
    private (string Description, string Password, string Groups, int Prepare, int Duration) before;

    private static GameConfig Rules => KSGameConfigDataCenter.GConfig;

    /// <summary>The server does not tell the preparing time of a league, so its host remembers it here.</summary>
    internal static string PreferenceOf(int league) => PreparePreference + league.ToString(CultureInfo.InvariantCulture);

    public void ShowForCreate()
    {
        Open(null, KSGlobalString.LEAGUE_FOUND);
        (LeagueTitleInput.Text, LeagueDescInput.Text, LeaguePasswordInput.Text, LeaguePasswordConfirmInput.Text) = ("", "", "", "");
        (prepare, duration, scale) = (0, 0, 0);
        SetGroups(1);
        ShowChoices();
    }

    public void ShowForEdit(LeagueView view)
    {
        Open(view, KSGlobalString.LEAGUE_CHANGE);
        (LeagueTitleInput.Text, LeagueDescInput.Text, LeaguePasswordInput.Text, LeaguePasswordConfirmInput.Text) =
            (view.Title, view.Description, view.Password, view.Password);
        groups = LeagueTexts.Names(view);
        (prepare, duration, scale) = (Prefs.Get(PreferenceOf(view.LeagueID), 0), Math.Max(0, LeagueTexts.Numbers(Rules.LeagueDurationList).IndexOf(view.Duration)), view.Scale);
        before = (view.Description, view.Password, JsonSerializer.Serialize(groups), prepare, duration);
        ShowChoices();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        LeagueTitleInput.Hint = QXLocalization.Get(KSGlobalString.LEAGUE_TITLE_HINT);
        LeagueDescInput.Hint = QXLocalization.Get(KSGlobalString.LEAGUE_DESC_HINT);
        LeaguePasswordInput.Hint = QXLocalization.Get(KSGlobalString.LEAGUE_PASSWORD_HINT);
        LeaguePasswordConfirmInput.Hint = QXLocalization.Get(KSGlobalString.LEAGUE_PASSWORD_AGAIN);
        (LeagueTitleInput.Limit, LeagueDescInput.Limit) = (Rules.LeagueMaxTitleLength, Rules.LeagueMaxDescLength);
        LeaguePasswordInput.Limit = LeaguePasswordConfirmInput.Limit = Rules.LeagueMaxPasswordLength;
        Step(m_GroupsLess, m_GroupsMore, step => SetGroups(Math.Clamp(groups.Length + step, 1, MostGroups)));
        Step(m_PrepareLess, m_PrepareMore, step => prepare = Move(prepare, step, Rules.LeaguePreparingTimeList));
        Step(m_DurationLess, m_DurationMore, step => duration = Move(duration, step, Rules.LeagueDurationList));
        Step(m_ScaleLess, m_ScaleMore, step => scale = Move(scale, step, Rules.LeagueScaleNames));
        m_NamesButton.Click.Add(() => UILobby.Instance?.ShowLeagueEditGroupNames(groups, names => groups = names));
        foreach (var button in (Button[])[m_CreateButton, m_EditButton])
            button.Click.Add(() =>
            {
                StopTasks();
                StartTask(edited is null ? Create() : Edit(edited));
            });
    }

    private void Open(LeagueView? view, int title)
    {
        Show();
        edited = view;
        m_TitleText?.Text = QXLocalization.Get(title);
        LeagueTitleInput.Enabled = view is null;
        Array.ForEach(ButtonsToSwitch, node => node.Active = view is null);
        (m_CreateButton.Node.Active, m_EditButton.Node.Active) = (view is null, view is not null);
    }

    private void Step(Button less, Button more, Action<int> move)
    {
        less.Click.Add(() => { move(-1); ShowChoices(); });
        more.Click.Add(() => { move(1); ShowChoices(); });
    }

    private static int Move(int index, int step, string list) => Math.Clamp(index + step, 0, LeagueTexts.Numbers(list).Count - 1);

    private void SetGroups(int count) =>
        groups = [.. Enumerable.Range(1, count).Select(static number => Text.Format(QXLocalization.Get(KSGlobalString.LEAGUE_GROUP_NAME), number))];

    private void ShowChoices()
    {
        LeagueGroupNumText.Text = $"{groups.Length}";
        LeaguePreparingTimeText.Text = LeagueTexts.BuildDurationText(LeagueTexts.Choice(Rules.LeaguePreparingTimeList, prepare)).Trim();
        LeagueDurationText.Text = LeagueTexts.BuildDurationText(LeagueTexts.Choice(Rules.LeagueDurationList, duration)).Trim();
        LeagueScaleText.Text = LeagueTexts.Scale(scale);
        LeagueJoinFeeText.Text = $"{LeagueTexts.Choice(Rules.LeagueRegistrationFeeList, scale):N0} <sprite=0>";
        LeagueHostFeeText.Text = $"{LeagueTexts.Choice(Rules.LeagueHostFeeList, scale):N0} <sprite=1>";
    }

    private IEnumerator Create()
    {
        if (LeagueTitleInput.Text.Length == 0)
        {
            yield return Note(QXLocalization.Get(KSGlobalString.LEAGUE_NEEDS_TITLE));
            yield break;
        }
        if (!HasSamePasswords())
        {
            yield return Note(QXLocalization.Get(KSGlobalString.LEAGUE_WRONG_PASSWORD));
            yield break;
        }
        var ask = UILobby.Ask(
            () => QXClient.CreateLeague(
                LeagueTitleInput.Text, LeagueDescInput.Text, JsonSerializer.Serialize(groups), (uint)LeagueTexts.Choice(Rules.LeaguePreparingTimeList, prepare),
                (uint)duration, (uint)scale, LeaguePasswordInput.Text),
            Lost.Resend);
        yield return ask;
        if (ask.isError)
        {
            yield return Refused(ask.error);
            yield break;
        }
        UILobby.Instance?.RefreshUserInfo();
        var league = QXClient.Account?.LeagueID ?? 0;
        KeepPreparing(league);
        Close();
        // The host chooses his group, too.
        UILobby.Instance?.PostWork(UILobby.Do_ShowLeagueJoinWindow(league, canAbort: false));
    }

    private IEnumerator Edit(LeagueView view)
    {
        if (!HasSamePasswords())
        {
            yield return Note(QXLocalization.Get(KSGlobalString.LEAGUE_WRONG_PASSWORD));
            yield break;
        }
        var names = JsonSerializer.Serialize(groups);
        var flags = (LeagueDescInput.Text == before.Description ? 0 : EditLeagueInfoFlag.Flag_Desc)
            | (LeaguePasswordInput.Text == before.Password ? 0 : EditLeagueInfoFlag.Flag_Password)
            | (names == before.Groups ? 0 : EditLeagueInfoFlag.Flag_GroupNames)
            | (prepare == before.Prepare ? 0 : EditLeagueInfoFlag.Flag_PrepareTime)
            | (duration == before.Duration ? 0 : EditLeagueInfoFlag.Flag_Duration);
        if (flags != 0)
        {
            var ask = UILobby.Ask(
                () => QXClient.EditLeagueInfo(
                    flags, LeagueDescInput.Text, names, (uint)LeagueTexts.Choice(Rules.LeaguePreparingTimeList, prepare), (uint)duration, LeaguePasswordInput.Text),
                Lost.Resend);
            yield return ask;
            if (ask.isError)
            {
                yield return Refused(ask.error);
                yield break;
            }
            KeepPreparing(view.LeagueID);
            UILeaguePage.Instance?.Refresh();
        }
        Close();
    }

    private bool HasSamePasswords() => LeaguePasswordInput.Text.Length == 0 || LeaguePasswordInput.Text == LeaguePasswordConfirmInput.Text;

    private void KeepPreparing(int league)
    {
        Prefs.Set(PreferenceOf(league), prepare);
        Prefs.Save();
    }

    private static IEnumerator? Refused(ErrorCode code) => Note(code switch
    {
        ErrorCode.ERROR_SHORT_OF_RESOURCE => QXLocalization.Get(KSGlobalString.SHOP_BUY_FAIL_2),
        ErrorCode.ERROR_SERVICE_UNAVAILABLE => QXLocalization.Get(KSGlobalString.LEAGUE_TOO_MANY),
        _ => Text.Format(QXLocalization.Get(KSGlobalString.LEAGUE_NOT_FOUNDED), code),
    });

    private static IEnumerator? Note(string text) => UIMessage.Instance?.Show(text, NoteTime, waitOthers: false);
}
