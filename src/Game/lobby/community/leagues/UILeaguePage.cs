using AutoGen;

namespace Quorvex.Game;

/// <summary>The page of leagues: the own one, and those to find.</summary>
public sealed class UILeaguePage : Component
{
    [Slot] private Toggle _SearchCreateToggle, _MyLeagueToggle;
    [Slot] private Node m_Tabs, m_SearchRoot, m_OwnRoot;
    [Slot] private UILeagueSearchCreate m_Search;
    [Slot] private UILeagueInfo m_Info;
    [Slot] private Label m_TitleText, m_NoteText;

    [Only] public static UILeaguePage? Instance { get; private set; }

    /// <summary>Chooses the tab that fits the player's state, and brings it up to date.</summary>
    public void OnPageEnter() => Enter(isNew: false);

    public void OnPageLeave() { }

    /// <summary>A league was joined, founded or left.</summary>
    public void Refresh() => Enter(isNew: true);

    protected override void OnCreate()
    {
        _SearchCreateToggle.Changed.Add(isOn => Turn(search: isOn));
        m_Info.Changed.Add(ShowHead);
    }

    private void Enter(bool isNew)
    {
        if (QXClient.Account is not { } account)
            return;
        var phase = LeagueState.Of(account, null);
        m_Tabs.Active = phase != LeaguePhase.Closed;
        if (phase <= LeaguePhase.None)
            ShowHead(null);
        if (phase == LeaguePhase.None) _SearchCreateToggle.IsOn = true;
        else _MyLeagueToggle.IsOn = true;
        if (isNew)
            m_Search.IsOutdated = m_Info.IsOutdated = true;
        // A toggle that was on already tells nothing.
        Turn(phase == LeaguePhase.None);
    }

    private void Turn(bool search)
    {
        (m_SearchRoot.Active, m_OwnRoot.Active) = (search, !search);
        if (search) m_Search.RefreshOncePerMinute();
        else m_Info.RefreshOncePerMinute();
    }

    private void ShowHead(LeagueView? league)
    {
        m_TitleText.Text = league is null ? QXLocalization.Get(KSGlobalString.LEAGUE_TITLE) : Text.Escape(QXLocalization.FixDynamic(league.Title));
        m_NoteText.Text = league is null ? QXLocalization.Get(KSGlobalString.LEAGUE_SUBTITLE)
            : $"<sprite=clock> {LeagueTexts.Countdown(league)}   <sprite=friends> {league.ParticipantCnt}";
    }
}
