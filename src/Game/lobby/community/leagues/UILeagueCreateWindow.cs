using System.Text.Json;
using AutoGen;

namespace Quorvex.Game;

/// <summary>The player founds a league, or changes his own before it begins.</summary>
[Window("LEAGUE_CREATE_WINDOW")]
public sealed class UILeagueCreateWindow : UIAnimatedWindow
{
    private const int MostGroups = 6;

    [Slot] private TextInput LeagueTitleInput, LeagueDescInput, LeaguePasswordInput, LeaguePasswordConfirmInput;
    [Slot] private Label LeagueJoinFeeText, LeagueHostFeeText;
    [Slot] private UIStepper m_Groups, m_Prepare, m_Duration, m_Scale;
    [Slot] private Button m_NamesButton, m_CreateButton, m_EditButton;

    /// <summary>What a league keeps from its founding on.</summary>
    [Slot] private Node[] ButtonsToSwitch = [];

    /// <summary>The league as it was; none while the player founds one.</summary>
    private LeaguePlan? edited;
    private string[] groups = [];

    private static GameConfig Rules => KSGameConfigDataCenter.GConfig;

    private LeaguePlan Plan => new(
        LeagueTitleInput.Text, LeagueDescInput.Text, LeaguePasswordInput.Text, JsonSerializer.Serialize(groups), m_Prepare.Value, m_Duration.Value, m_Scale.Value);

    public void ShowForCreate()
    {
        Open(isNew: true, KSGlobalString.LEAGUE_FOUND);
        (LeagueTitleInput.Text, LeagueDescInput.Text, LeaguePasswordInput.Text, LeaguePasswordConfirmInput.Text) = ("", "", "", "");
        m_Groups.Least = 0;
        m_Groups.Set(0);
        SetGroups();
        Choose(0, 0, 0);
    }

    public void ShowForEdit(LeagueView view)
    {
        Open(isNew: false, KSGlobalString.LEAGUE_CHANGE);
        (LeagueTitleInput.Text, LeagueDescInput.Text, LeaguePasswordInput.Text, LeaguePasswordConfirmInput.Text) =
            (view.Title, view.Description, view.Password, view.Password);
        groups = LeagueTexts.Names(view);
        // A group with somebody in it stays.
        m_Groups.Least = Math.Max(0, LeagueTexts.Groups(view).FindLastIndex(static group => group.Players > 0));
        m_Groups.Set(groups.Length - 1);
        Choose(LeaguePlan.PrepareOf(view.LeagueID), LeagueTexts.Numbers(Rules.LeagueDurationList).IndexOf(view.Duration), view.Scale);
        edited = Plan;
    }

    protected override void OnCreate()
    {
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
            button.Click.Add(Confirm);
    }

    private void Open(bool isNew, int title)
    {
        Show();
        edited = null;
        m_TitleText?.Text = QXLocalization.Get(title);
        // Players know it by this title.
        LeagueTitleInput.Enabled = isNew;
        (LeagueTitleInput.Node.Get<Group>() ?? LeagueTitleInput.Node.Add<Group>()).Alpha = isNew ? 1 : 0.6f;
        Array.ForEach(ButtonsToSwitch, node => node.Active = isNew);
        (m_CreateButton.Node.Active, m_EditButton.Node.Active) = (isNew, !isNew);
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
        groups = [.. Enumerable.Range(1, m_Groups.Value + 1).Select(static number => QXLocalization.Get(KSGlobalString.LEAGUE_GROUP_NAME, number))];

    private void ShowFees()
    {
        LeagueJoinFeeText.Text = Text.Of($"{LeagueTexts.Choice(Rules.LeagueRegistrationFeeList, m_Scale.Value):N0} <sprite=0>");
        LeagueHostFeeText.Text = Text.Of($"{LeagueTexts.Choice(Rules.LeagueHostFeeList, m_Scale.Value):N0} <sprite=1>");
    }

    private void Confirm()
    {
        if (edited is null && LeagueTitleInput.Text.Length == 0)
            UIMessage.Hint(KSGlobalString.LEAGUE_NEEDS_TITLE);
        else if (edited is null && PublicText.FaultOf(LeagueTitleInput.Text) is not 0 and var fault)
            UIMessage.Hint(fault);
        else if (!PublicText.IsDecent(LeagueDescInput.Text))
            UIMessage.Hint(KSGlobalString.REGEX_FILTER_DISABLE);
        else if (LeaguePasswordInput.Text.Length > 0 && LeaguePasswordInput.Text != LeaguePasswordConfirmInput.Text)
            UIMessage.Hint(KSGlobalString.LEAGUE_WRONG_PASSWORD);
        else if (edited is null)
            UILobby.Instance?.FoundLeague(Plan);
        else
            UILobby.Instance?.EditLeague(edited, Plan);
    }
}
