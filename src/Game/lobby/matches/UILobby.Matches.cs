namespace Quorvex.Game;

/// <summary>The search for a match.</summary>
public sealed partial class UILobby
{
    private const float EstimatedWait = 25, FailureTime = 2;

    /// <summary>Beginners look for an opponent this long at least, though the server has one at hand.</summary>
    private const float ProtectedWait = 3;

    /// <summary>Stands in the question whether to fight for a chest that finds no place.</summary>
    [Slot(Optional = true)] private Sprite? m_ChestFullSprite;

    private TaskHandle? preparation;

    /// <summary>A match was found.</summary>
    public Signal OnMatchSuccess { get; } = new();

    /// <summary>The player waits for an opponent.</summary>
    public bool IsMatching => Shown<UIMatchWindow>() is not null || Shown<UIGeneralMatchWindow>() is not null;

    public static bool Is2v2Match(MatchType type) =>
        type is MatchType.NormalGame2v2 or MatchType.FixedCardLevelGame2v2 or MatchType.MaxCardLevelGame2v2;

    /// <summary>Finds an opponent.</summary>
    public void Match(MatchType type) => DoWork(Do_Match(type));

    /// <summary>A match was found, and opens when this has ended.</summary>
    IEnumerator IMatchHandler.OnAssignMatch()
    {
        Work.Stop();
        yield return DisplayMatchSuccess();
    }

    private static T? Shown<T>() where T : UIGenericWindow => UIWindowManager.FindWindow<T>() is { isShown: true } shown ? shown : null;

    /// <summary>Loads for the next battle while the player does something else.</summary>
    private void PrepareBattle()
    {
        preparation?.Stop();
        preparation = StartTask(FirstBattle.Prepare(() => PageManager.IsMoving || Engine.Current!.Input.IsDown));
    }

    private IEnumerator DisplayMatchSuccess()
    {
        OnMatchSuccess.Raise();
        if (Shown<UIMatchWindow>() is { } pairs)
        {
            pairs.DisableClose();
            while (pairs.DisplayedCoins < 4)
            {
                pairs.DisplayCoin(pairs.DisplayedCoins + 1);
                yield return new Seconds(0.2);
            }
            yield return new Seconds(0.4);
        }
        if (Shown<UIGeneralMatchWindow>() is { } duel)
        {
            duel.SetImage(1, KSGlobalString.MATCH_SUCCESS);
            duel.DisableClose();
            yield return new Seconds(1);
        }
        UIMessage.Instance?.Hide();
    }

    private IEnumerator Do_Match(MatchType type)
    {
        if (!QXClient.isMatchAvailable)
        {
            UIMessage.Hint(KSGlobalString.MATCH_DECK_NOT_COMPLETED);
            yield break;
        }
        if (m_ChestFullSprite is { } picture && type != MatchType.LeagueGame && !KSChestConfigDataCenter.CheckChestList())
        {
            var question = UIMessage.Ask(KSGlobalString.MATCH_CHEST_FULL_WARNING, KSGlobalString.TOWN_BATTLE, KSGlobalString.INVITE_DECLINE, picture);
            yield return question;
            if (!question.IsYes)
                yield break;
        }
        yield return ShowWait(type);
        if (WaitOf(type) is not { } window)
            yield break;
        PrepareBattle();
        var pause = new KSWaitForSecondsRealtime(type == MatchType.ProtectedNormalGame ? ProtectedWait : 0);
        // The server has to know him and his deck first.
        while ((pause.keepWaiting || IsAsking || Work.IsReconnecting) && window.isShown)
            yield return null;
        if (!window.isShown)
            yield break;

        NetAsyncOperation match;
        while (true)
        {
            match = QXClient.MatchRequest(type);
            while (match.keepWaiting && window.isShown)
                yield return null;
            if (!match.isLostConnection)
                break;
            yield return Reconnect(match.error);
            // The search goes on, unless he has ended it meanwhile.
            if (!window.isShown)
                yield break;
        }
        if (match.keepWaiting)
        {
            match.Discard();
            // If one was found in the same moment, it opens by itself.
            yield return Ask(QXClient.CancelMatch);
        }
        else if (match.isError)
        {
            yield return FailMatch(match.error, window);
        }
    }

    /// <summary>Shows the window in which the player waits for this kind of match.</summary>
    /// <param name="type">The kind of match.</param>
    /// <param name="friend">Has agreed to play; none while strangers are looked for.</param>
    private static IEnumerator ShowWait(MatchType type, QXClient.CMatchInviteInfo? friend = null) => Is2v2Match(type)
        ? Open<UIMatchWindow>(window => window.ShowMatch(EstimatedWait, friend))
        : Open<UIGeneralMatchWindow>(window => window.ShowMatch(friend));

    private static UIGenericWindow? WaitOf(MatchType type) =>
        Is2v2Match(type) ? Shown<UIMatchWindow>() : Shown<UIGeneralMatchWindow>();

    private IEnumerator FailMatch(ErrorCode code, UIGenericWindow? window)
    {
        if (code is ErrorCode.TIMEOUT or ErrorCode.DISCONNECTED)
            yield return Reconnect(code);
        if (window is { isShown: true })
            window.Close();
        if (code is ErrorCode.DISCARD or ErrorCode.ERROR_MATCH_INVITE_NOT_FOUND)
        {
            // The other one has left the match that both had agreed on.
            UIMessage.Hint(KSGlobalString.MATCH_WAIT_MATCHED_CANCEL);
            yield break;
        }
        yield return UIMessage.Note(KSGlobalString.MATCH_FAILURE, FailureTime);
        if (code is ErrorCode.ERROR_ABVERSION_NOT_MATCHED or ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)
            yield return GotoModule(QXModuleManager.Modules.INITIAL);
    }
}
