/*
 * Numbers the client's requests from 1000 upward, each name one more than the name before it.
 */
namespace Quorvex;

/// <summary>The client's requests, by the numbers that its error messages show.</summary>
public enum ClientErrors
{
    Reconnect = 1000, GetRCode, MemberLogin, Login, GetPlayerInfo, GetPlayerUpdateInfo, GetChestInfo,
    GetServerTimestamp, SeasonRenew, SetPlayerName, MatchResume, CardEvolution, UnlockChest, GetGameRecordList,
    GetLeaderboard, MatchStart, GetShops, ActivateSpecialAbility, WrongRecipe, Synthesize, LookupIP, BlockLookupIP,
    ApplyAccountTransfer, BindAccountTransferCode, Recommend, GetGuild, UpdateDeck, GetPlayerDetail, GetMail,
    /// <summary>
    /// Sale comes to 1033; a name inserted earlier would shift the numbers of those behind it.
    /// </summary>
    MatchInviteNotify, StreakChest, GuildShare, FinishAchievement, Sale,
}
