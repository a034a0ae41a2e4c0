using System.Collections;

namespace Quorvex.Game;

/// <summary>The search for a match.</summary>
public sealed partial class UILobby
{
    private const string PairsWindow = "MATCH_WINDOW", DuelWindow = "GEN_MATCH_WINDOW";
    private const float EstimatedWait = 25, FailureTime = 2;

    /// <summary>Beginners look for an opponent this long at least, though the server has one at hand.</summary>
    private const float ProtectedWait = .5f;

    /// <summary>Stands in the question whether to fight for a chest that finds no place.</summary>
    [Slot(Optional = true)] private Sprite? m_ChestFullSprite;

    /// <summary>A match was found.</summary>
    public Signal OnMatchSuccess { get; } = new();

    /// <summary>The player waits for an opponent.</summary>
    public bool IsMatching => Shown<UIMatchWindow>(PairsWindow) is not null || Shown<UIGeneralMatchWindow>(DuelWindow) is not null;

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

    private static T? Shown<T>(string window) where T : UIGenericWindow =>
        UIWindowManager.FindWindow<T>(window) is { isShown: true } shown ? shown : null;

    private IEnumerator DisplayMatchSuccess()
    {
        OnMatchSuccess.Raise();
        if (Shown<UIMatchWindow>(PairsWindow) is { } pairs)
        {
            pairs.DisableClose();
            while (pairs.DisplayedCoins < 4)
            {
                pairs.DisplayCoin(pairs.DisplayedCoins + 1);
                yield return new Seconds(0.2);
            }
            yield return new Seconds(0.4);
        }
        if (Shown<UIGeneralMatchWindow>(DuelWindow) is { } duel)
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
            PopLocalizedHint(KSGlobalString.MATCH_DECK_NOT_COMPLETED);
            yield break;
        }
        if (m_ChestFullSprite is { } picture && type != MatchType.LeagueGame && !KSChestConfigDataCenter.CheckChestList() && UIMessage.Instance is { } box)
        {
            yield return box.WaitClick2(
                QXLocalization.Get(KSGlobalString.MATCH_CHEST_FULL_WARNING), QXLocalization.Get(KSGlobalString.TOWN_BATTLE),
                QXLocalization.Get(KSGlobalString.INVITE_DECLINE), picture, waitOthers: false);
            if (box.GetButtonClicked() != UIMessage.ButtonClicked.BUTTON_1)
                yield break;
        }
        yield return ShowWait(type, coins: 1, KSGlobalString.MATCH_FIND_OPPONENT, canClose: true);
        if (WaitOf(type) is not { } window)
            yield break;
        var pause = new KSWaitForSecondsRealtime(type == MatchType.ProtectedNormalGame ? ProtectedWait : 0);
        // The server has to know his deck first.
        while ((pause.keepWaiting || IsAsking) && window.isShown)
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
    private static IEnumerator ShowWait(MatchType type, int coins, int text, bool canClose) => Is2v2Match(type)
        ? Open<UIMatchWindow>(PairsWindow, window =>
        {
            window.ShowMatch(EstimatedWait);
            window.DisplayCoin(coins);
        })
        : Open<UIGeneralMatchWindow>(DuelWindow, window =>
        {
            window.SetImage(0, text);
            window.ShowMatch();
            if (!canClose)
                window.DisableClose();
        });

    private static UIGenericWindow? WaitOf(MatchType type) =>
        Is2v2Match(type) ? Shown<UIMatchWindow>(PairsWindow) : Shown<UIGeneralMatchWindow>(DuelWindow);

    private IEnumerator FailMatch(ErrorCode code, UIGenericWindow? window)
    {
        if (code is ErrorCode.TIMEOUT or ErrorCode.DISCONNECTED)
            yield return Reconnect(code);
        if (window is { isShown: true })
            window.Close();
        if (code is ErrorCode.DISCARD or ErrorCode.ERROR_MATCH_INVITE_NOT_FOUND)
        {
            // The other one has left the match that both had agreed on.
            PopLocalizedHint(KSGlobalString.MATCH_WAIT_MATCHED_CANCEL);
            yield break;
        }
        yield return UIMessage.Instance?.Show(QXLocalization.Get(KSGlobalString.MATCH_FAILURE), FailureTime, waitOthers: false);
        if (code is ErrorCode.ERROR_ABVERSION_NOT_MATCHED or ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)
            yield return GotoModule(QXModuleManager.Modules.INITIAL);
    }
}
