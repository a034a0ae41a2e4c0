using AutoGen;

namespace Quorvex.Game;

/// <summary>What the rest of the game asks about the player's guild. It comes from the records, so it holds before the page was ever open.</summary>
public sealed partial class UIGuild
{
    [Only] public static UIGuild? Instance { get; private set; }

    public static CoreID GuildID => QXClient.Account?.BelongGuild is [{ ID: not 0 } guild, ..] ? guild : CoreID.Empty;

    public static bool HasGuild => GuildID != CoreID.Empty;

    public static Guild? Guild => HasGuild ? AutoGen.Guild.Resolve(GuildID.ID) : null;

    /// <summary>The lobby shows the guild's page now.</summary>
    public static bool IsShow => Instance is { } page && UILobby.Instance?.CurrentPage == page.Node;

    // These decide what is offered; the server decides what is allowed.
    public static bool CanAllowJoin => Identity is EGuildIdentity.Leader or EGuildIdentity.CoLeader or EGuildIdentity.Officer;
    public static bool CanKick => CanAllowJoin;
    public static bool CanDemote => Identity is EGuildIdentity.Leader or EGuildIdentity.CoLeader;
    public static bool CanPromote => CanDemote;
    public static bool CanUseSetting => Identity == EGuildIdentity.Leader;

    public static Refusal Refusal { get; } = new(ClientErrors.GetGuild, TextOf);

    /// <summary>For who founds a guild: then it is the name that is not allowed.</summary>
    public static Refusal RefusalOfFounding { get; } = new(
        ClientErrors.GetGuild, static code => code == Quorvex.ErrorCode.ERROR_GUILD_ACCESS_DENIED ? KSGlobalString.REGEX_FILTER_DISABLE : TextOf(code));

    /// <summary>Tells why something about guilds did not work.</summary>
    public static void ErrorCode(ErrorCode errorCode) => Refusal.Tell(errorCode);

    private static int TextOf(ErrorCode code) => code switch
    {
        Quorvex.ErrorCode.ERROR_GUILD_NOT_FOUND => KSGlobalString.GUILD_ERROR_GUILD_NOT_FOUND,
        Quorvex.ErrorCode.ERROR_GUILD_CARD_NOT_FOUND => KSGlobalString.GUILD_DONATE_CARD_NOT_FOUND,
        Quorvex.ErrorCode.ERROR_GUILD_DONATE_CARD_NOT_ENOUGH => KSGlobalString.GUILD_DONATE_CARD_NOT_ENOUGH,
        Quorvex.ErrorCode.ERROR_GUILD_DONATE_SCORE_NOT_ENOUGH => KSGlobalString.GUILD_DONATE_SCORE_NOT_ENOUGH,
        Quorvex.ErrorCode.ERROR_WAIT_FOR_MORE => KSGlobalString.GUILD_ERROR_TOO_FAST,
        Quorvex.ErrorCode.ERROR_GUILD_NAME_REPEAT => KSGlobalString.GUILD_ERROR_NAME_REPEAT,
        Quorvex.ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED => KSGlobalString.GUILD_OP_WAITING_FOR_ALLOW,
        Quorvex.ErrorCode.ERROR_GULID_SENDALREADYSENDREQ => KSGlobalString.GUILD_ERROR_SENDALREADYSENDREQ,
        Quorvex.ErrorCode.ERROR_GUILD_ACCESS_DENIED or Quorvex.ErrorCode.ERROR_GUILD_LEADER_NOT_EXPIRE => KSGlobalString.GUILD_ERROR_ACCESS_DENIED,
        Quorvex.ErrorCode.ERROR_GUILD_ALREADY_JOINOTHER => KSGlobalString.GUILD_ERROR_ALREADY_JOINOTHER,
        Quorvex.ErrorCode.ERROR_GUILD_ARRIVE_MAX_MEMBER => KSGlobalString.GUILD_ERROR_ARRIVE_MAX_MEMBER,
        Quorvex.ErrorCode.ERROR_GUILD_ARRIVE_MAX_JOBMEM => KSGlobalString.GUILD_ERROR_ARRIVE_MAX_JOBMEM,
        Quorvex.ErrorCode.ERROR_OUT_OF_DATE or Quorvex.ErrorCode.ERROR_SHORT_OF_RESOURCE or Quorvex.ErrorCode.ERROR_NOT_QUALIFIED
            or Quorvex.ErrorCode.ERROR_INVALID_PARAMS => KSGlobalString.GUILD_ERROR_INVALID_PARAMS,
        Quorvex.ErrorCode.ERROR_NETWORK or Quorvex.ErrorCode.ERROR_INTERNAL_FATAL => KSGlobalString.GUILD_ERROR_NETWORK,
        Quorvex.ErrorCode.ERROR_UNAUTHORIZED or Quorvex.ErrorCode.ERROR_ACCOUNT_NOT_EXIST => KSGlobalString.GUILD_ERROR_UNAUTHORIZED,
        _ => 0,
    };

    private static EGuildIdentity Identity => QXClient.Account?.GuildIdentity ?? EGuildIdentity.NonGuildMem;
}
