namespace Quorvex;

public enum ELeaderboardType { Human, Demon, Illusion, Personal = 100, Guild = 101, PersonalPrevious = 200 }

public enum ELeaderboardLocation { Global, Local }

public enum EGuildChatOperation { Query, Say }

public enum FriendsQueryFilter { Manual, Facebook, LINE, WeChat }

/// <summary>The parts of a league that an edit changes, as bits.</summary>
[Flags]
public enum EditLeagueInfoFlag
{
    None = 0,
    Flag_Desc = 1,
    Flag_GroupNames = 2,
    Flag_PrepareTime = 4,
    Flag_Duration = 8,
    Flag_Password = 16,
}

public enum EMailType
{
    EMT_UNKNOWN, EMT_TOURNAMENT, EMT_DAILY_REWARD, EMT_ACTIVITY, EMT_GMTOOL, EMT_GACHA_DELIVERY, EMT_RAID_REWARD,
    EMT_REDEEM_CODE, EMT_INVITE_CODE_ENTERED, EMT_INVITE_CODE_SATISFIED, EMT_VIP_START, EMT_VIP_DAILY, EMT_NOTICE,
    EMT_ANNOUNCE, EMT_MAX,
}
