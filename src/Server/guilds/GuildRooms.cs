using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Server;

/// <summary>Rooms for friendly matches. Each stands in the chat, under its host's number, until a mate comes or the host goes.</summary>
internal sealed class GuildRooms(World world, Guild guild)
{
    private readonly GuildTalk talk = new(world, guild);

    public IEnumerable<CGuildMatchInvite> Open => talk.All<CGuildMatchInvite>();

    public ErrorCode Begin(Player host, EGameType type)
    {
        if (type is not (EGameType.NonMatchGame or EGameType.NormalGame2v2)) return ErrorCode.ERROR_INVALID_PARAMS;
        if (Entrant.DeckOf(host) is not { } deck || world.Matches.Invitations.IsEngaged(host)) return ErrorCode.ERROR_NOT_QUALIFIED;
        // Else two who have the same wish at the same moment would both wait.
        if (Open.FirstOrDefault(room => room.GameType == type && room.RoomID != host.ID && HostOf(room) is { IsSimulated: false }) is { } waiting) return Join(host, waiting.RoomID);
        world.Matches.Invitations.Decline(host);
        Close(host.ID);
        var member = new CGuildMatchInviteInfo { Name = host.Account.PlayerName };
        if (type == EGameType.NormalGame2v2) (member.Race, member.Cards) = (deck.Race, [.. host.Held<CardEntity>(deck.CardList).Select(card => card.Template)]);
        talk.Add(new CGuildMatchInvite { RoomID = host.ID, GameType = type, MemberInfo = new() { [host.ID] = member } });
        return ErrorCode.SUCCEED;
    }

    public void Close(int host)
    {
        foreach (var room in Open.Where(room => room.RoomID == host))
            talk.Remove(room);
    }

    /// <summary>Both learn that it begins, and are called a moment later.</summary>
    public ErrorCode Join(Player guest, int number)
    {
        if (Open.FirstOrDefault(room => room.RoomID == number) is not { } room || number == guest.ID || HostOf(room) is not { } host) return ErrorCode.ERROR_UNAUTHORIZED;
        if (Entrant.DeckOf(guest) is null || world.Matches.Invitations.IsEngaged(guest)) return ErrorCode.ERROR_NOT_QUALIFIED;
        Close(number);
        Close(guest.ID);
        foreach (var (player, mate) in ((Player, Player)[])[(host, guest), (guest, host)])
            player.Tell(EInGameMsgType.GuildMatch, KSGlobalString.GUILD_TOLD_JOINS_BATTLE, $"{(int)room.GameType}", $"{mate.ID}", mate.Account.PlayerName);
        world.Matches.Invitations.Agree(host, guest, room.GameType);
        return ErrorCode.SUCCEED;
    }

    /// <summary>Players who have gone or play with others wait no longer.</summary>
    public void Refresh()
    {
        foreach (var room in Open.Where(room => HostOf(room) is null))
            talk.Remove(room);
    }

    private Player? HostOf(CGuildMatchInvite room) =>
        world.Guilds.Member(guild, room.RoomID) is { } host && GuildLife.IsOnline(host) && !world.Matches.Invitations.IsEngaged(host) ? host : null;
}
