using System.Collections;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>What remains to be done after a match.</summary>
public sealed partial class UILobby
{
    private const double RatingDelay = 2;

    /// <summary>So many more rare treasures make a player happy enough to be asked again.</summary>
    private const int RatingStep = 2;

    /// <summary>Stands for a player who has been at the store's page.</summary>
    private const int Rated = -1;

    /// <summary>Matches worth watching are listed for all. After a good one players like to say so.</summary>
    private void TakeMatchResult()
    {
        if (!KSDataCache.TryPopCache<MatchResult>(KSGlobalDefine.PLAYERPREFS_MATCH_RESULT, out var result) || result is null)
            return;
        if (result.BrilliantScore >= KSGameConfigDataCenter.GConfig.BrilliantFilterMinScore)
            QXClient.UploadBrilliantScore(result.MatchID, result.BrilliantScore);
        if (result.BrilliantScore > 0 && StorePage.Address.Length > 0)
            Call(RatingDelay, GoToStoreComment);
    }

    /// <summary>Asks for a kind word in the store, now and then and never in the way of something else.</summary>
    internal void GoToStoreComment()
    {
        if (IsWorking || UIWindowManager.TopWindow is not null || UIMessage.Instance is { isShown: true })
            return;
        var treasures = (QXClient.Account?.CardBackpack ?? []).Sum(static id =>
            AutoGen.CardEntity.Resolve(id.ID) is { } held && AutoGen.Card.Resolve(held.Template)?.Rarity >= (int)KSGlobalEnum.CARD_RARITY.EPIC ? held.Count : 0);
        var last = Prefs.Get(KSGlobalDefine.PLAYERPREFS_ALREADY_STORECOMMENT, 0);
        if (last == Rated || treasures < last + RatingStep)
            return;
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_ALREADY_STORECOMMENT, treasures);
        DoWork(Do_GoToStoreComment());
    }

    private static IEnumerator Do_GoToStoreComment()
    {
        if (UIMessage.Instance is not { } box)
            yield break;
        yield return box.WaitClick2(
            QXLocalization.Get(KSGlobalString.GOOGLEPLAY_COMMENT), QXLocalization.Get(KSGlobalString.CONFIRM), QXLocalization.Get(KSGlobalString.CANCEL), waitOthers: false);
        if (box.GetButtonClicked() != UIMessage.ButtonClicked.BUTTON_1)
            yield break;
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_ALREADY_STORECOMMENT, Rated);
        StorePage.Open();
    }
}
