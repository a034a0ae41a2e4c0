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

    /// <summary>A player who has left a match learns how it ended, once.</summary>
    private static IEnumerator Do_TellMissedResult()
    {
        if (Prefs.Get(KSGlobalDefine.PLAYERPREFS_OPEN_MATCH, 0) is not (not 0 and var match))
            yield break;
        yield return Ask(() => QXClient.SyncGameRecords([match]));
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_OPEN_MATCH);
        if (AutoGen.GameRecord.Resolve(match) is not { GameTime: not 0 } record)
            yield break;
        var players = GameRecord.Read(record).Players.Players;
        var seat = players.FindIndex(static player => player.AccID == QXClient.Account?.ID.ID);
        if (seat < 0)
            yield break;
        var (own, other) = (seat & 1) == 0 ? (record.Team1Score, record.Team2Score) : (record.Team2Score, record.Team1Score);
        var trophies = KSAccountDataCenter.GetTrophyChange((MatchType)record.GameType, own - other, record.TrophyDiff, players[seat].Trophy);
        yield return UIMessage.Tell(KSGlobalString.MATCH_ENDED, own, other, $"{trophies:+0;-0;0}");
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
        var question = UIMessage.Ask(KSGlobalString.GOOGLEPLAY_COMMENT);
        yield return question;
        if (!question.IsYes)
            yield break;
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_ALREADY_STORECOMMENT, Rated);
        StorePage.Open();
    }
}
