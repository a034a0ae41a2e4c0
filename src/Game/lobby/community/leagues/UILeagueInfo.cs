using AutoGen;

namespace Quorvex.Game;

/// <summary>The player's own league: prizes, groups, and the ranking with himself in the middle.</summary>
public sealed class UILeagueInfo : UILeagueTab
{
    private const int OpenInArena = 3, TimeToSearch = 60;

    [Slot] private Node m_LockedRoot, m_LeagueRoot, m_PlayerListRoot, m_WaitingRoot, m_MatchFoot;
    [Slot] private Label m_LockedText, m_DescriptionText, m_HostText, m_SizeText, m_PasswordText;
    [Slot] private UICountdown m_WaitingText;
    [Slot] private UIGuildMark m_HostMark;
    [Slot] private Label[] m_RankPrizes = [];
    [Slot] private UILeagueGroup[] m_Groups = [];
    [Slot] private Button m_MatchButton, m_PrizeButton, m_GroupsButton, m_EditButton;
    [Slot] private UIRowList _PlayerListController;

    private LeagueView? _OwnLeagueView;

    /// <summary>The league that is shown has changed.</summary>
    public Signal<LeagueView?> Changed { get; } = new();

    /// <summary>Begins anew, so nothing may follow it in the panel's own tasks.</summary>
    protected override void Refresh()
    {
        StopTasks();
        m_WaitingText.Stop();
        if (QXClient.Account is not { } account)
            return;
        var phase = LeagueState.Of(account, _OwnLeagueView?.LeagueID == account.LeagueID ? _OwnLeagueView : null);
        var hasLeague = phase > LeaguePhase.None;
        // What is not known yet is not shown half.
        (m_LockedRoot.Active, m_LeagueRoot.Active) = (!hasLeague, hasLeague && _OwnLeagueView?.LeagueID == account.LeagueID);
        m_MatchFoot.Active = phase == LeaguePhase.Running;
        if (hasLeague)
        {
            StartTask(CoShowCurrentLeagueInfo(account));
            return;
        }
        m_LockedText.Text = phase == LeaguePhase.Closed
            ? QXLocalization.Get(KSGlobalString.LEAGUE_LOCKED, OpenInArena) : QXLocalization.Get(KSGlobalString.LEAGUE_NONE);
        _OwnLeagueView = null;
        Changed.Raise(null);
    }

    protected override void OnCreate()
    {
        m_MatchButton.Click.Add(() => UILobby.Instance?.StartTask(CoMatch(_OwnLeagueView))); // a refresh would stop a task of the panel
        m_PrizeButton.Click.Add(static () => UILobby.Instance?.ShowLeagueRewardDetails(QXClient.Account?.LeagueID ?? 0));
        foreach (var button in m_Groups.Select(static group => group.Node.Get<Button>()).Append(m_GroupsButton))
            button?.Click.Add(() => { if (_OwnLeagueView is { } view) UILobby.Instance?.ShowLeagueGroupRanking(view); });
        m_EditButton.Click.Add(() => { if (_OwnLeagueView is { } view) UILobby.Instance?.ShowLeagueEditWindow(view); });
    }

    /// <summary>The head of the page counts with it. Until the league begins, its founder may change it and others join.</summary>
    private string Count(LeagueView view, TimeSpan left)
    {
        if (!view.HasBegan && Node.IsActive)
            RefreshOncePerMinute();
        view.RemainingTime = (int)left.TotalSeconds;
        Changed.Raise(view);
        return LeagueTexts.Countdown(view);
    }

    /// <summary>What was to come has come: the league begins or ends before the player's eyes.</summary>
    private void Turn()
    {
        IsOutdated = true;
        if (Node.IsActive)
            RefreshOncePerMinute();
    }

    private static IEnumerator CoMatch(LeagueView? view)
    {
        var rules = KSGameConfigDataCenter.GConfig;
        if (view?.RemainingTime < rules.TotalTime + rules.ExtraTime + TimeToSearch)
        {
            var question = UIMessage.Ask(
                KSGlobalString.LEAGUE_BATTLE_LATE, KSGlobalString.TOWN_BATTLE, values: [KSGameTools.TimeSpan2String(TimeSpan.FromSeconds(view.RemainingTime))]);
            yield return question;
            if (!question.IsYes)
                yield break;
        }
        if (view is { GameOnTournamentID.Length: > 0, GameOnMatchID.Length: > 0 } && KSAmazonGameOn.Instance is { } tournaments)
            yield return CoEnterGameOnMatch(view, tournaments);
        else
            UILobby.Instance?.Match(MatchType.LeagueGame);
    }

    /// <summary>Matches of a league belong to a tournament, which the player enters first.</summary>
    private static IEnumerator CoEnterGameOnMatch(LeagueView view, KSAmazonGameOn tournaments)
    {
        var entry = tournaments.TryEnterGameOnMatch(view.GameOnTournamentID, view.GameOnMatchID, view.Password, QXClient.Account?.Location ?? "");
        using (UIMessage.Wait(KSGlobalString.WAITING))
            yield return entry;
        if (entry.Success)
            UILobby.Instance?.Match(MatchType.LeagueGame);
        else
            UIMessage.Tell($"{QXLocalization.Get(KSGlobalString.TOURNAMENT_REFUSED)}({entry.httpcode})");
    }

    private IEnumerator CoShowCurrentLeagueInfo(Account account)
    {
        // A host who left before he chose a group.
        if (account.LeagueSubGroup < 0)
            yield return UILobby.Ask(() => QXClient.JoinLeague(account.LeagueID, 0, ""));
        var ask = UILobby.Ask(() => QXClient.QueryLeague(account.LeagueID));
        yield return ask;
        if (ask.isError)
        {
            Log.Error($"Failed on query own league. EC({ask.error})");
            yield break;
        }
        if (ask.data is [{ View: var view }, ..])
        {
            Show(account, view);
            if (view.HasBegan)
                yield return ShowPlayers(account);
            if (!view.HasFinished)
                yield break;
        }
        yield return CoCollectLeagueReward(account);
    }

    private void Show(Account account, LeagueView view)
    {
        (_OwnLeagueView, m_LeagueRoot.Active) = (view, true);
        var phase = LeagueState.Of(account, view);
        m_DescriptionText.Text = QXLocalization.FixDynamic(view.Description);
        m_HostText.Text = LeagueTexts.Host(view);
        m_HostMark.Assign(view.HostAccountGuildIconBg, view.HostAccountGuildIcon);
        m_SizeText.Text = LeagueTexts.Size(view);
        m_PasswordText.Text = view.Password.Length > 0 ? $"{QXLocalization.Get(KSGlobalString.LEAGUE_PASSWORD)}: {view.Password}"
            : QXLocalization.Get(view.HasPassword ? KSGlobalString.LEAGUE_WITH_PASSWORD : KSGlobalString.LEAGUE_OPEN);
        for (var rank = 0; rank < m_RankPrizes.Length; rank++)
            m_RankPrizes[rank].Text = Text.Of($"{LeagueTexts.Prize(view, rank):N0}");
        var groups = LeagueTexts.Groups(view);
        for (var i = 0; i < m_Groups.Length; i++)
        {
            m_Groups[i].Node.Active = i < groups.Count;
            m_Groups[i].IsOwn = i == account.LeagueSubGroup;
            if (i < groups.Count)
                m_Groups[i].Show(groups[i]);
        }
        m_MatchFoot.Active = phase == LeaguePhase.Running;
        m_EditButton.Node.Active = phase == LeaguePhase.Waiting && view.HostAccountID == account.ID.ID;
        (m_PlayerListRoot.Active, m_WaitingRoot.Active) = (view.HasBegan, !view.HasBegan);
        Changed.Raise(view);
        if (!view.HasFinished)
            m_WaitingText.Run(Lookups.UtcNow.AddSeconds(view.RemainingTime), Turn, left => Count(view, left));
    }

    private IEnumerator ShowPlayers(Account account)
    {
        var ask = UILobby.Ask(() => QXClient.QueryLeaguePlayer(account.LeagueID, 0, (uint)KSGameConfigDataCenter.GConfig.LeagueMaxParticipants));
        yield return ask;
        if (ask.isError)
        {
            Log.Write($"Failed on query league player info. EC:{ask.error}");
            yield break;
        }
        _PlayerListController.Show(ask.data!, static (UILeaguePlayerView row, KSLeaguePlayerView player) => row.Assign(player.View));
        _PlayerListController.ScrollTo(ask.data!.FindIndex(player => player.View.PlayerID == account.ID.ID), 0.5f, 0.5f);
    }

    /// <summary>The result waits for the player; without one the league is over for him.</summary>
    private IEnumerator CoCollectLeagueReward(Account account)
    {
        var ask = UILobby.Ask(static () => QXClient.GetLeagueReward(false));
        yield return ask;
        if (!ask.isError && QXClient.LeagueRank > 0)
        {
            UILobby.Instance?.ShowLeagueReward();
            yield break;
        }
        if (ask.error == ErrorCode.ERROR_UNAUTHORIZED)
            (account.LeagueID, account.LeagueSubGroup) = (0, -1);
        if (account.LeagueID >= 0)
            Refresh();
    }
}
