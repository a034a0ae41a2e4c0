namespace Quorvex;

/// <summary>The numbers of texts that the code shows by itself. The texts stand in the data sheet.</summary>
public static partial class KSGlobalString
{
    public const int ARENA_FIRST = 510000000;

    public const int TOWN_PAIRS_LATER = 1500100015;
    public const int MATCH_FIND_OPPONENT = 1500100101;
    public const int MAIL_TYPE_NOTICE = 1500100102;
    public const int CONNECTING = 1500100103;
    public const int MATCH_TRAINING_MODE = 1500100104;
    public const int CONFIRM = 1500100106;
    public const int LOADING = 1500100114;
    public const int GOLD = 1500100115;
    public const int STONE = 1500100116;
    public const int LEVEL = 1500100117;
    public const int CANCEL = 1500100120;
    public const int MATCH_SUCCESS = 1500100121;
    public const int MATCH_FAILURE = 1500100122;
    public const int ERROR = 1500100123;
    public const int RETRY = 1500100124;
    public const int MATCH_DECK_NOT_COMPLETED = 1500100125;
    public const int MATCH_INVALID_RECORD = 1500100126;
    public const int CONNECTION_LOST = 1500100127;
    public const int CONNECTION_LOW_SPEED = 1500100128;
    public const int MATCH_WAITING_FOR_OPPONENT = 1500100129;
    public const int OUTDATED = 1500100132;
    public const int MATCH_RESULT_MISSING = 1500100137;
    public const int SERVERMAINTAIN = 1500100141;
    public const int WAITING = 1500100143;
    public const int DUPLICATE_LOGIN = 1500100145;
    public const int GENERAL_ERROR = 1500100146;
    public const int PLEASE_RELOGIN = 1500100150;
    public const int QUITAPP = 1500100152;
    public const int BATTLE_QUIT_SINGLE = 1500100154;
    public const int USERINFO_TITLE_SCORE_EXPLANATION = 1500100156;
    public const int USERINFO_CONTENT_SCORE_EXPLANATION = 1500100157;
    public const int OPEN_WITH_STONE = 1500100158;
    public const int GOOGLEPLAY_COMMENT = 1500100159;
    public const int APPSTORE_COMMENT = 1500100160;
    public const int SERVER_MAINTENANCE_TO = 1500100164;
    public const int MATCH_CANNOT_LEAVE = 1500100165;
    public const int MATCH_CRITICAL_ERROR = 1500100170;
    public const int MATCH_RESULT_PENDING = 1500100171;
    public const int MATCH_BATTLES_DIFFER = 1500100172;
    public const int MATCH_WAIT_SECONDS = 1500100173;
    public const int MATCH_WAIT_MOMENT = 1500100174;
    public const int DOWNLOAD_BYTES_NOTICE = 1500100178;
    public const int REGEX_FILTER_DISABLE = 1500100180;
    public const int USER_KICK = 1500100181;
    public const int ACHIEVEMENT_GOTO = 1500100182;
    public const int PLAYER_ID = 1500100183;
    public const int WAITFORSTORE = 1500100187;

    public const int LOGIN_REWARD_NUMDAYS = 1500110007;
    public const int LOGIN_REWARD_NUMGETS = 1500110008;
    public const int LOGIN_REWARD_RANGEGETS = 1500110013;
    public const int LOGIN_REWARD_MONTHLY_TITLE = 1500110101;

    public const int AD_REMAIN_TIME = 1500120005;
    public const int AD_CHEST_SPEED_UP = 1500120201;

    public const int TOWN_WIN = 1500191002;
    public const int TOWN_PAIRS = 1500191003;

    public const int CARD_RACE_ORC = 1500200000;
    public const int CARD_RACE_HUMAN = 1500200001;
    public const int CARD_RACE_DEVIL = 1500200002;
    public const int CARD_RACE_FUSION = 1500200003;
    public const int CARD_AVERAGE_COST = 1500200006;
    public const int CARD_AMOUNT = 1500200007;
    public const int CARD_SORT_Rarity = 1500200008;
    public const int CARD_SORT_Cost = 1500200009;
    public const int CARD_NOT_OBTAINED = 1500200016;
    public const int CARD_LEVELUP = 1500200019;
    public const int CARD_COLLECTION_COUNT = 1500200020;
    public const int CARD_RACE_COMMON = 1500200021;
    public const int CARD_TYPE_CORE = 1500200022;
    public const int CARD_TYPE_RACE_SKILL = 1500200023;
    public const int CARD_DEPLOY_RULE_DEVIL_ARMY = 1500200024;
    public const int CARD_DEPLOY_RULE_FULL_FEILD = 1500200025;
    public const int CARD_RACE_ALLRACE = 1500200026;
    public const int UNAVAILABLE = 1500200030;
    public const int CARD_AVAILABLE_SOON = 1500200032;
    public const int CARD_UNLOCKED_WITH_ARENA_LEVEL = 1500200038;
    public const int CARD_LEVEL_MAX = 1500200039;
    public const int CARD_LEVEL = 1500200048;
    public const int CARD_EXPERIENCE = 1500200049;
    public const int CARD_FOR_LEVEL = 1500200050;
    public const int CARD_WAKE = 1500200071;
    public const int CARD_MAKE_PARTS = 1500200072;

    public const int CARD_RARITY_COMMON = 1500210004;
    public const int CARD_RARITY_RARE = 1500210005;
    public const int CARD_RARITY_EPIC = 1500210006;
    public const int CARD_RARITY_LENGENDARY = 1500210007;
    public const int CARD_TYPE_ARMY = 1500210009;
    public const int CARD_TYPE_BUILDING = 1500210010;
    public const int CARD_TYPE_COMMON_SKILL = 1500210011;
    public const int ATTR_DESCIRPTION_FLOAT = 1500210032;
    public const int ATTR_DESCRIPTION_INT = 1500210033;

    public const int CARD_SPECIAL_ABILITY_TYPE_INITIATIVE = 1500220003;
    public const int CARD_SPECIAL_ABILITY_TYPE_PASSIVE = 1500220004;

    public const int SHOP_CARD_COUTNDOWN_ID = 1500300002;
    public const int SHOP_ARENA_PACK_COUTNDOWN_ID = 1500300003;
    public const int SHOP_CHEST_OFFER_COUTNDOWN_ID = 1500300004;
    public const int SHOP_ONE_GRID_COUTNDOWN_ID = 1500300005;
    public const int SHOP_ZODIAC_COUTNDOWN_ID = 1500300005;
    public const int SHOP_TWO_GRID_COUTNDOWN_ID = 1500300006;
    public const int SHOP_THREE_GRID_COUTNDOWN_ID = 1500300007;
    public const int SHOP_BUY_FAIL_1 = 1500300009;
    public const int SHOP_GOT_ITEM_1 = 1500300009;
    public const int SHOP_BUY_FAIL_2 = 1500300010;
    public const int SHOP_BUY_FAIL_3 = 1500300011;
    public const int SHOP_BUY_FAIL_4 = 1500300012;
    public const int SHOP_BUY_FAIL_5 = 1500300013;
    public const int SHOP_BUY_FAIL_6 = 1500300015;
    public const int SHOP_GOT_ITEM_2 = 1500300015;
    public const int SHOP_CARD_CONFIRM_1 = 1500300016;
    public const int SHOP_COMMON_3 = 1500300017;
    public const int SHOP_COMMON_1 = 1500300018;
    public const int SHOP_COMMON_2 = 1500300019;
    public const int SHOP_ONE_GRID_NUMBER = 1500300026;
    public const int SHOP_COUTNDOWN_1 = 1500300027;
    public const int SHOP_ONE_GRID_CONFIRM_2 = 1500300028;
    public const int SHOP_PENDING = 1500300031;
    public const int SHOP_GOT_ITEM_3 = 1500300032;
    public const int CHEST_CHANCE_COMMON = 1500300053;
    public const int CHEST_CHANCE_RARE = 1500300054;
    public const int CHEST_CHANCE_EPIC = 1500300055;
    public const int CHEST_CHANCE_LEGENDARY = 1500300056;
    public const int SHOP_MATERIAL_COUTNDOWN_ID = 1500300058;

    public const int SHOP_CHEST_OFFER_TITLE_LEGEND = 1500320007;
    public const int SHOP_CHEST_OFFER_TITLE_EPIC = 1500320008;

    public const int GUILD_CREATE_AUTO_ALLOW = 1500410008;
    public const int GUILD_DETAIL_DENY_ALLOW = 1500410008;
    public const int GUILD_CREATE_MANUAL_ALLOW = 1500410009;
    public const int GUILD_DETAIL_MANUAL_ALLOW = 1500410009;
    public const int GUILD_DETAIL_TROPHYIES = 1500410017;
    public const int GUILD_DETAIL_LOCATION = 1500410018;
    public const int GUILD_DETAIL_DONATE = 1500410019;

    public const int INVITE_FIXEDCARDLEVEL_GAME = 1500420005;
    public const int INVITE_NORMAL2V2_GAME = 1500420006;
    public const int SOCIAL_INVITE_TO = 1500420007;
    public const int INVITE_TITLE = 1500194011;
    public const int INVITE_COPIED = 1500194012;
    public const int RECOMMEND_COUTNDOWN_1 = 1500420011;
    public const int LAST_LOGIN_TIME = 1500420012;
    public const int RECOMMEND_TEXT_1 = 1500420023;
    public const int RECOMMEND_TEXT_2 = 1500420024;
    public const int TIMES = 1500420026;
    public const int RECOMMEND_ERROR_FORTUNEWHEEL_COST = 1500420027;
    public const int RECOMMEND_ERROR_RECOMMEND_LIMIT_REACHED = 1500420029;
    public const int RECOMMEND_DEL_SUCCESS = 1500420031;
    public const int INVITE_2V2_REQUESTING = 1500420101;
    public const int INVITE_FRIENDSTATUS_ONLINE = 1500420111;
    public const int INVITE_FRIENDSTATUS_BUSY = 1500420112;
    public const int INVITE_FRIENDSTATUS_OFFLINE = 1500420113;
    public const int INVITE_FRIEND_REQUESTING = 1500420121;
    public const int INVITE_WAIT_REQUEST = 1500420122;
    public const int MATCH_WAIT_MATCHED = 1500420125;
    public const int INVITE_REQUEST_WAITING = 1500420133;
    public const int MATCH_WAIT_MATCHED_CANCEL = 1500420134;

    public const int FRIEND_GUIDER = 1500421008;
    public const int FRIEND_GUIDE_NONE = 1500421009;

    public const int GUILD_BATTLE_RESULT = 1500430016;
    public const int GUILD_CARD_BACKPACK_ARENA = 1500430020;
    public const int GUILD_BATTLE_SHARE = 1500430022;
    public const int GUILD_CHANGE_ROLL_1 = 1500430032;
    public const int GUILD_MATCH_STRING_1 = 1500430039;
    public const int GUILD_MATCH_STRING_2 = 1500430041;
    public const int GUILD_MATCH_STRING_3 = 1500430042;
    public const int GUILD_DONATE_ALREADY_TOTAL = 1500430050;
    public const int GUILD_DONATE_REFRESH_TIME = 1500430051;
    public const int GUILD_TIME_FORMAT = 1500430054;
    public const int GUILD_DONATE_YOU = 1500430062;
    public const int GUILD_MATCH_STRING_4 = 1500430063;
    public const int GUILD_BATTLE_ING = 1500430065;
    public const int GUILD_TOLD_FOUNDED = 1500430071;
    public const int GUILD_TOLD_JOINED = 1500430072;
    public const int GUILD_TOLD_LEFT = 1500430073;
    public const int GUILD_TOLD_REMOVED = 1500430074;
    public const int GUILD_TOLD_ACCEPTED = 1500430075;
    public const int GUILD_TOLD_JOINS_BATTLE = 1500430076;
    public const int GUILD_MATE_WELCOME = 1500430077;
    public const int GUILD_CREATE_DENY_ALLOW = 1500410128;
    public const int GUILD_DONATE_ASKS = 1500430094;
    public const int GUILD_CARD_BACKPACK_OR = 1500430103;
    public const int GUILD_ONLINE = 1500430098;
    public const int GUILD_CHEST_HINT = 1500431033;

    public const int GUILD_REQUEST_WAITING = 1500431001;
    public const int GUILD_DONATE_TO_MYSELF_FAILED = 1500431002;
    public const int GUILD_DONATE_CARD_NOT_FOUND = 1500431003;
    public const int GUILD_DONATE_CARD_NOT_ENOUGH = 1500431004;
    public const int GUILD_DONATE_SCORE_NOT_ENOUGH = 1500431005;
    public const int GUILD_OP_DONT_HAVE_THE_ACCESS = 1500431006;
    public const int GUILD_OP_ALREADY_JOINOTHER = 1500431007;
    public const int GUILD_OP_GUILD_NAME_IS_EMPTY = 1500431008;
    public const int GUILD_OP_YOU_NEED_A_GUILD = 1500431009;
    public const int GUILD_OP_YOU_NEED_MORE_TROPHIES = 1500431010;
    public const int GUILD_OP_WAITING_FOR_ALLOW = 1500431012;
    public const int GUILD_CHANGE_ROLL = 1500431014;
    public const int GUILD_DONATE_ALREADY_MAX = 1500431015;
    public const int GUILD_DONATE_WAITING_COOLDOWN = 1500431016;
    public const int GUILD_OP_STAR_SAND_NOT_ENOUGH = 1500431017;
    public const int GUILD_ERROR_SENDALREADYSENDREQ = 1500431019;
    public const int GUILD_ERROR_ACCESS_DENIED = 1500431020;
    public const int GUILD_ERROR_LEADER_NOT_EXPIRE = 1500431020;
    public const int GUILD_ERROR_NAME_REPEAT = 1500431021;
    public const int GUILD_ERROR_GUILD_NOT_FOUND = 1500431022;
    public const int GUILD_ERROR_ARRIVE_MAX_MEMBER = 1500431023;
    public const int GUILD_ERROR_ARRIVE_MAX_JOBMEM = 1500431024;
    public const int GUILD_ERROR_UNAUTHORIZED = 1500431026;
    public const int GUILD_ERROR_INVALID_PARAMS = 1500431027;
    public const int GUILD_ERROR_NETWORK = 1500431028;
    public const int GUILD_CHANGE_ROLL_CONFIRM = 1500431029;
    public const int GUILD_DETAIL_KICK_CONFIRM = 1500431030;
    public const int GUILD_DETAIL_QUIT_CONFIRM = 1500431031;
    public const int GUILD_ERROR_ALREADY_JOINOTHER = 1500431032;

    public const int PLAYER_NO_GUILD = 1500440005;
    public const int GUILD_IDENTITY_LEADER = 1500440006;
    public const int GUILD_IDENTITY_CO_LEADER = 1500440007;
    public const int GUILD_IDENTITY_OFFICER = 1500440008;
    public const int GUILD_IDENTITY_TRAINEE = 1500440009;

    public const int GUILD_DETAIL_TOTAL_CROWNS = 1500441015;
    public const int GUILD_TIME_FORMAT_1 = 1500441017;
    public const int GUILD_TIME_FORMAT_2 = 1500441018;

    public const int BATTLE_REMAIN_TIME = 1500600006;
    public const int BATTLE_DOUBLE_RESOURCE = 1500600007;
    public const int BATTLE_EXTRA_TIME = 1500600008;
    public const int BATTLE_EXTRA_GAME = 1500600009;
    public const int BATTLE_PLS_SELECT_CARD = 1500600010;
    public const int BATTLE_RESOURCE_IS_FULL = 1500600011;
    public const int BATTLE_RESOURCE_NOT_ENOUGH = 1500600014;
    public const int BATTLE_EXTRA_GAME_INFO = 1500600017;
    public const int BATTLE_OUT_AMBUSH = 1500600018;
    public const int BATTLE_OPPONENT_AMBUSH = 1500600019;
    public const int BATTLE_DEPLOY_NOT_AVAILABLE = 1500600020;
    public const int BATTLE_DEPLOY_CARD_LEVEL = 1500600021;
    public const int MATCH_OPPONENT_LEAVE = 1500600034;
    public const int MATCH_OPPONENT_REJOIN = 1500600035;
    public const int MATCH_FRIEND_LEAVE = 1500600036;
    public const int MATCH_FRIEND_REJOIN = 1500600037;

    public const int REVIEW_TIME = 1500700005;
    public const int REVIEW_RECORDNUMBER = 1500700028;
    public const int Lobby_SHAREREPLAY = 1500700032;
    public const int Lobby_REPEATSHAREREPLAY = 1500700033;

    public const int GOLD1 = 1500800001;
    public const int STONE1 = 1500800002;
    public const int RESOURCE_CARD = 1500800003;
    public const int GOT_NEW_SCRAP = 1500800004;
    public const int GOT_NEW_MATERIAL = 1500800005;
    public const int GOT_NEW_CARD = 1500800006;
    public const int TIME_FORMAT1 = 1500800007;
    public const int TIME_FORMAT2 = 1500800008;
    public const int TIME_FORMAT3 = 1500800009;
    public const int TIME_FORMAT4 = 1500800010;
    public const int TIME_FORMAT5 = 1500800011;
    public const int CHEST_CLASS = 1500800012;
    public const int UNLOCK_COMPLETE = 1500800013;
    public const int UNLOCK_TIME = 1500800014;
    public const int WAITING_TIME = 1500800015;
    public const int OPEN = 1500800016;
    public const int OTHER_CHEST_COUNTDOWN_ONGOING = 1500800017;
    public const int INCLUDE_LENGENDARY = 1500800018;
    public const int INCLUDE_EPIC = 1500800019;
    public const int INCLUDE_RARE = 1500800020;
    public const int INCLUDE_MATERIAL = 1500800021;
    public const int SUBSCRIPTION_CHEST_SPEED_UP_1 = 1500800027;
    public const int TIME_FORMAT0 = 1500800034;
    public const int TIME_FORMAT6 = 1500800036;
    public const int MATCH_CHEST_FULL_WARNING = 1500800038;
    public const int TIME_FORMAT_AGO = 1500800041;
    public const int Lobby_REMAINTIME = 1500800044;
    public const int PROGRESS_PERCENT = 1500800047;
    public const int SHOP_COMMON_4 = 1500800047;

    public const int DAILY_DAILY_REFRESH = 1500900003;
    public const int DAILY_GOT_ITEM = 1500900004;
    public const int DAILY_GOT_EXP = 1500900005;
    public const int DAILY_LANTERNS = 1500900011;
    public const int ACHIEVEMENT_GET = 1500900006;
    public const int ACHIEVEMENT_COMPLETE = 1500900007;
    public const int DAILY_GOT_FAIL_1 = 1500900009;
    public const int DAILY_GOT_FAIL_2 = 1500900010;

    public const int DAILY_GOT_BATTLEREWARDCOUNT = 1501100003;
    public const int ARENA_CARD_INAVAILABLE = 1501100008;
    public const int ARENA_GUILD_REQUEST = 1501100010;
    public const int ARENA_GUILD_DONATE = 1501100011;
    public const int ARENA_WAY = 1501100021;

    public const int SOCIAL_IM_LOGIN_FAILED = 1501300053;
    public const int Setting_TermsOfConditions = 1501300058;
    public const int Setting_Privacy = 1501300059;
    public const int Setting_Contact = 1501300060;

    public const int USER_RACE_WINS = 1500192014;
    public const int USER_TAG = 1500192018;
    public const int USER_OF = 1500192019;
    public const int RENAME_HINT = 1500192042;
    public const int MAIL_GOT_ALL = 1501400001;
    public const int MAIL_GOT = 1501400002;
    public const int MAIL_DELETE = 1501400003;
    public const int MAIL_GOT_FAIL = 1501400004;
    public const int MAIL_EMPTY = 1501400005;
    public const int MAIL_GOT_ATTACHMENT = 1501400006;
    public const int MAIL_CONFIRM = 1501400007;
    public const int CODE_HINT = 1501400012;
    public const int MAIL_INVITED = 1501410007;
    public const int MAIL_INVITED_TEXT = 1501410008;
    public const int MAIL_GIFT_CODE = 1501410009;
    public const int MAIL_GIFT_CODE_TEXT = 1501410010;

    public const int GUILD_DONATE_RECEIVE = 1501900001;

    public const int SUBSCRIPTION_FREE_CHEST = 1502200018;
    public const int SUBSCRIPTION_NOTE = 1502200022;
    public const int SUBSCRIPTION_CHEST_SPEED_UP = 1502200024;
    public const int SUBSCRIPTION_REFRESH = 1502200025;
    public const int SUBSCRIPTION_CHESTS_LEFT = 1502200027;
    public const int SUBSCRIPTION_NO_SPEED_UP = 1502210005;
    public const int SUBSCRIPTION_CHEST_SOONER = 1502210007;

    public const int CARD_CONSTELLATION_LEGEND = 1502300001;
    public const int CARD_RARITY_CONSTELLATION_LENGENDS = 1502300001;
    public const int CARD_CONSTELLATION_SCRAP = 1502300004;

    public const int BATTLE_RACE_HUMAN = 1505100102;

    public const int BATTLE_RACE_DEVIL = 1505200102;

    public const int BATTLE_RACE_FUSION = 1505300102;
}
