/*
 * Names the keys under which preferences are stored, as constants of the partial class
 * KSGlobalDefine. The string is what identifies a stored value: change it, and what was saved
 * under the old one is no longer found, while renaming the constant leaves saved data alone. The
 * strings must stay distinct, or two settings would overwrite each other.
 */
namespace Quorvex;

public static partial class KSGlobalDefine
{
    /// <summary>A credential: it lives in protected storage and is never logged.</summary>
    public const string PLAYERPREFS_MEMBER_RCODE = "MemberRCode";

    // The keys of all other stored preferences.
    public const string PLAYERPREFS_TRANSFER = "TransferUntil";
    public const string PLAYERPREFS_CACHE_ACCOUNT_LV = "CacheAccountLv";
    public const string PLAYERPREFS_CACHE_GOLD = "CacheGold";
    public const string PLAYERPREFS_CACHE_STONE = "CacheStone";
    public const string PLAYERPREFS_SOCIAL_ID = "SocialID";
    public const string PLAYERPREFS_ACCOUNT_ID = "AccountID";
    public const string PLAYERPREFS_FAST_LOGIN_OFF = "FastLoginOff";
    public const string PLAYERPREFS_COUNTRY_CODE = "CountryCode";
    public const string PLAYERPREFS_PUBLIC_IP = "PublicIP";
    public const string PLAYERPREFS_CHEST_SLOT = "ChestSlot";
    public const string PLAYERPREFS_CACHE_WINCHEST_COUNT = "CacheWinChestCount";
    /// <summary>
    /// The key speaks of trophies and the constant of an arena, so check what is stored before
    /// using it.
    /// </summary>
    public const string PLAYERPREFS_LASTARENA = "PlayerTrophy";
    public const string PLAYERPREFS_BATTLE_VICTORY = "BattleVictory";
    public const string PLAYERPREFS_NEW_TYPE_STARTED = "NewTypeStarted";
    /// <summary>
    /// Constant and key do not settle whether a stored value means on or off; the code that reads
    /// it decides. The same goes for the sound effects below.
    /// </summary>
    public const string PLAYERPREFS_SKIPBGM = "BackgroundMusic";
    public const string PLAYERPREFS_SKIPSOUNDEFFECT = "BackgroundSoundEffect";
    public const string PLAYERPREFS_LASTFRIENDSSOCIAL = "LastFriendsSocial";
    public const string PLAYERPREFS_LASTUSERPANELSTATE = "LastUserPanelState";
    public const string PLAYERPREFS_FILTER_CLAN_CHAT = "FilterClanChat";
    public const string PLAYERPREFS_NOTIFICATION = "QXNotification";
    public const string PLAYERPREFS_NEWS_NOTICE = "NewsNotice";
    public const string PLAYERPREFS_NOTIFICATION_CACHE_IDS = "NotificationCacheIDs";
    public const string PLAYERPREFS_SIMULATE_RACE = "SimulateRace";
    public const string PLAYERPREFS_MATCH_RESULT = "MatchResult";
    public const string PLAYERPREFS_OPEN_MATCH = "OpenMatch";
    public const string PLAYERPREFS_HAS_MATCHED_BEFORE = "HasMatchedBefore";
    public const string PLAYERPREFS_HAS_STREAK_TIP = "HasStreakTip";
    public const string PLAYERPREFS_MATCH_AD_RESULT = "MatchAdResult";
    public const string PLAYERPREFS_TRAINING = "TrainingData";
    public const string PLAYERPREFS_LANGUAGE = "Language";
    public const string PLAYERPREFS_ALREADY_STORECOMMENT = "StoreComment";
    /// <summary>
    /// Only the beginning of a key: a suffix completes it, so that a suffix of 7 gives
    /// "PurchaseToken_7". The shop type below is built alike.
    /// </summary>
    public const string PLAYERPREFS_PURCHASETOKEN_PREFIX = "PurchaseToken_";
    public const string PLAYERPREFS_PURCHASESHOPTYPE_PREFIX = "PurchaseShopType_";
    public const string PLAYERPREFS_IAPFIRSTLAUNCHCLEAN = "IAPFirstLaunchClean";
    public const string PLAYERPREFS_DL_INVITATION_SRC_ACCOUNT = "DLInvitationSrcAccount";
    public const string PLAYERPREFS_DL_INVITATION_METHOD = "DLInvitationMethod";
    public const string PLAYERPREFS_GUILD_LATEST_CHAT = "GuildLatestChat";
    public const string PLAYERPREFS_GUILD_CHAT_SAVE = "GuildChatSave";
    public const string PLAYERPREFS_LOBBY_REPLAY = "RecordKey";
    public const string PLAYERPREFS_GUIDE_SUBSCRIPTION = "GuideSubscription";
    /// <summary>
    /// The string begins with Guild, unlike the constant and the key above; searches for stored
    /// data must use this spelling.
    /// </summary>
    public const string PLAYERPREFS_GUIDE_SUBSCRIPTION_BATTLE = "GuildSubscriptionBattle";
    /// <summary>
    /// Not the same string as ACHIEVEMENT_FACEBOOK_LIKE in this class, which is "FacebookLike"; the
    /// two are not interchangeable.
    /// </summary>
    public const string PLAYERPREFS_ACHIEVEMENT_FACEBOOK_LIKE = "AchievementFacebookLike";
    public const string PLAYERPREFS_ACHIEVEMENT_TWITTER_FOLLOW = "AchievementTwitterFollow";
    public const string PLAYERPREFS_ACHIEVEMENT_NOTIFICATION = "AchievementNotification";
    public const string PLAYERPREFS_RECOMMEND_RECEIVE_ALL_TIME = "ReceiveAllTime";
}
