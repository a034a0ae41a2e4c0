namespace Quorvex;

/// <summary>The game's fixed sizes, times, numbers and names.</summary>
public static partial class KSGlobalDefine
{
    /// <summary>Clients and servers of different versions do not understand each other.</summary>
    public const ushort PROTOCOL_VERSION = 1230;

    public const int MAX_DECK_CARDS = 8;
    public const int MAX_CARDDECK_COUNT = 6;
    /// <summary>Letters that a player's name can have, and any other text that players write.</summary>
    public const int MAX_NAME_LETTERS = 20, MAX_TEXT_LETTERS = 200;
    public const int MAX_HANDCARD_COUNT = 4;
    public const int MAX_TREASURE_COUNT = 4;
    public const int MAX_FREETREASURE_COUNT = 2;
    public const int MAX_TEAM_COUNT = 2;
    public const int MAX_TEAM_MEMBER_COUNT = 8;
    public const int ALLOW_WAIT_COST_COUNT = 1;

    public const float SYN_DEPOLY_TIME = 1;
    public const float GAME_FRAME_SECONDS = 1 / 32f;
    public const int GAME_TURN_FRAMES = 8;
    public const int GAME_ALLOW_PENDING_TURNS = 2;
    public const int GAME_ALLOW_PENDING_MAX_TURNS = 6;
    public const float MODULE_FADE_TIME = 1;
    public const float MATCH_AUDIENCE_ACTION_MIN_DURATION = 5;
    public const float APPLICATION_SPLASHSCREEN_MIN_SECONDS = 3;

    /// <summary>The time by which every timer of a battle advances in a frame.</summary>
    public static FInt32 GAME_FRAME_FIXED_SECONDS => FInt32.CreateFromRawValue((int)(FInt32.OneI * GAME_FRAME_SECONDS));

    /// <summary>How long a dead unit stays before it is removed.</summary>
    public static FInt32 GAME_UNIT_DESTROY_DELAY => 3;
    public static FInt32 OLD_PREDIC_TIME => 2;

    public const int HUMAN_TOWER_CARD_ID = 101000100;
    public const int DEVIL_TOWER_CARD_ID = 102000100;
    public const int FUSION_TOWER_CARD_ID = 103000100;
    public const int RESOURCE_GOLD_ID = 140000001;
    public const int RESOURCE_STONE_ID = 140000002;
    public const int RESOURCE_FRIENDS_VOUCHER_ID = 140000003;

    public const string AMOUNT_NOT_ENOUGH_COLOR = "#FF9191";
    public const string CARD_EXP_MAX_COLOR = "#EB8F3B";
    public const string CARD_DETAIL_DIFF_PREFIX = " <color=#00FF3DFF>";
    public const string IMG_LOCK = "ImgLock";
    public const string IMG_FINISH = "ImgFinish";

    public const string BUNDLE_MAP = "battle/map";
    public const string BUNDLE_COMMON_BATTLE = "battle/common";
    public const string BUNDLE_AI = "battle/ai";
    public const string BUNDLE_LOBBY = "lobby/ui";

    public const string ACHIEVEMENT_FACEBOOK_LIKE = "FacebookLike";
    public const string ACHIEVEMENT_TWITTER_FOLLOW = "TwitterFollow";

    /// <summary>From how many trophies on the game of two against two is open.</summary>
    public static int GAME_ALLOW_2v2_TROPHIES => KSGameConfigDataCenter.GConfig.Enable2V2;
}
