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
    [Slot] private Label LeagueJoinFeeText, LeagueHostFeeText;
    [Slot] private UIStepper m_Groups, m_Prepare, m_Duration, m_Scale;
    [Slot] private Button m_NamesButton, m_CreateButton, m_EditButton;

    /// <summary>What a league keeps from its founding on.</summary>
    [Slot] private Node[] ButtonsToSwitch = [];

    private LeagueView? edited;
    private string[] groups = [];
    private (string Description, string Password, string Groups, int Prepare, int Duration) before;

    private static GameConfig Rules => KSGameConfigDataCenter.GConfig;

    /// <summary>The server does not tell the preparing time of a league, so its host remembers it here.</summary>
    internal static string PreferenceOf(int league) => PreparePreference + league.ToString(CultureInfo.InvariantCulture);

    public void ShowForCreate()
    {
        Open(null, KSGlobalString.LEAGUE_FOUND);
        (LeagueTitleInput.Text, LeagueDescInput.Text, LeaguePasswordInput.Text, LeaguePasswordConfirmInput.Text) = ("", "", "", "");
        m_Groups.Set(0);
        SetGroups();
        Choose(0, 0, 0);
    }

    public void ShowForEdit(LeagueView view)
    {
        Open(view, KSGlobalString.LEAGUE_CHANGE);
        (LeagueTitleInput.Text, LeagueDescInput.Text, LeaguePasswordInput.Text, LeaguePasswordConfirmInput.Text) =
            (view.Title, view.Description, view.Password, view.Password);
        groups = LeagueTexts.Names(view);
        m_Groups.Set(groups.Length - 1);
        Choose(Prefs.Get(PreferenceOf(view.LeagueID), 0), LeagueTexts.Numbers(Rules.LeagueDurationList).IndexOf(view.Duration), view.Scale);
        before = (view.Description, view.Password, JsonSerializer.Serialize(groups), m_Prepare.Value, m_Duration.Value);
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
        m_Groups.Format = static value => $"{value + 1}";
        m_Prepare.Format = static value => LeagueTexts.BuildDurationText(LeagueTexts.Choice(Rules.LeaguePreparingTimeList, value)).Trim();
        m_Duration.Format = static value => LeagueTexts.BuildDurationText(LeagueTexts.Choice(Rules.LeagueDurationList, value)).Trim();
        m_Scale.Format = LeagueTexts.Scale;
        m_Groups.Reset(MostGroups - 1);
        m_Prepare.Reset(LeagueTexts.Numbers(Rules.LeaguePreparingTimeList).Count - 1);
        m_Duration.Reset(LeagueTexts.Numbers(Rules.LeagueDurationList).Count - 1);
        m_Scale.Reset(LeagueTexts.Numbers(Rules.LeagueScaleNames).Count - 1);
        m_Groups.Changed.Add(SetGroups);
        m_Scale.Changed.Add(ShowFees);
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
        // Players know it by this title.
        LeagueTitleInput.Enabled = view is null;
        (LeagueTitleInput.Node.Get<Group>() ?? LeagueTitleInput.Node.Add<Group>()).Alpha = view is null ? 1 : 0.6f;
        Array.ForEach(ButtonsToSwitch, node => node.Active = view is null);
        (m_CreateButton.Node.Active, m_EditButton.Node.Active) = (view is null, view is not null);
    }

    private void Choose(int prepare, int duration, int scale)
    {
        m_Prepare.Set(prepare);
        m_Duration.Set(duration);
        m_Scale.Set(scale);
        ShowFees();
    }

    /// <summary>Another number of groups begins with new names.</summary>
    private void SetGroups() =>
        groups = [.. Enumerable.Range(1, m_Groups.Value + 1).Select(static number => Text.Format(QXLocalization.Get(KSGlobalString.LEAGUE_GROUP_NAME), number))];

    private void ShowFees()
    {
        LeagueJoinFeeText.Text = $"{LeagueTexts.Choice(Rules.LeagueRegistrationFeeList, m_Scale.Value):N0} <sprite=0>";
        LeagueHostFeeText.Text = $"{LeagueTexts.Choice(Rules.LeagueHostFeeList, m_Scale.Value):N0} <sprite=1>";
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
                LeagueTitleInput.Text, LeagueDescInput.Text, JsonSerializer.Serialize(groups), (uint)LeagueTexts.Choice(Rules.LeaguePreparingTimeList, m_Prepare.Value),
                (uint)m_Duration.Value, (uint)m_Scale.Value, LeaguePasswordInput.Text));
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
            | (m_Prepare.Value == before.Prepare ? 0 : EditLeagueInfoFlag.Flag_PrepareTime)
            | (m_Duration.Value == before.Duration ? 0 : EditLeagueInfoFlag.Flag_Duration);
        if (flags != 0)
        {
            var ask = UILobby.Ask(
                () => QXClient.EditLeagueInfo(
                    flags, LeagueDescInput.Text, names, (uint)LeagueTexts.Choice(Rules.LeaguePreparingTimeList, m_Prepare.Value), (uint)m_Duration.Value, LeaguePasswordInput.Text));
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
        Prefs.Set(PreferenceOf(league), m_Prepare.Value);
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
