using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>What remains to be done after a match.</summary>
public sealed partial class UILobby
{
    /// <summary>Matches worth watching are listed for all.</summary>
    private static void TakeMatchResult()
    {
        if (KSDataCache.TryPopCache<MatchResult>(KSGlobalDefine.PLAYERPREFS_MATCH_RESULT, out var result) && result is not null &&
            result.BrilliantScore >= KSGameConfigDataCenter.GConfig.BrilliantFilterMinScore)
            QXClient.UploadBrilliantScore(result.MatchID, result.BrilliantScore);
    }
}
