using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Server;

/// <summary>What members say, give and show to each other. All of it is answered with the guild's chat.</summary>
public sealed partial class Session
{
    private void NetGuildChat(int account, EGuildChatOperation operation, string msg)
    {
        if (MyGuild is not { } guild) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (operation != EGuildChatOperation.Say) ShowChat(ErrorCode.SUCCEED);
        else if (SaidIn(msg) is not { Length: <= KSGlobalDefine.MAX_TEXT_LETTERS } said || string.IsNullOrWhiteSpace(said)) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (!new GuildTalk(world, guild).MaySay(Me.ID)) Refuse(ErrorCode.ERROR_WAIT_FOR_MORE);
        else
        {
            new GuildTalk(world, guild).Add(new CGuildChatMsg { AccID = Me.ID, Name = Me.Account.PlayerName, Msg = said, Identity = (int)MyRank });
            ShowChat(ErrorCode.SUCCEED);
        }
    }

    private void NetGuildDonateRequest(int cardID)
    {
        if (MyGuild is not { } guild) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (CopyOf(cardID) is not { } copy) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else ShowChat(new Donations(world).Ask(Me, guild, copy));
    }

    private void NetGuildDonate(int member, int cardID, int number)
    {
        if (MyGuild is not { } guild) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (CopyOf(cardID) is not { } copy || number < 1) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else ShowChat(new Donations(world).Give(Me, guild, member, copy, number));
    }

    private void NetGuildDonateReceive()
    {
        var gifts = new Donations(world).Receive(Me);
        Down.NetGuildDonateReceiveAck.Send(Net, ErrorCode.SUCCEED, gifts, Sync());
    }

    private void NetGuildChestReceive()
    {
        if (MyGuild is not { } guild) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (new GuildChest(world, guild).TakeReward(Me) is not { } chest) Refuse(ErrorCode.ERROR_NOT_QUALIFIED);
        else
        {
            Show(Rewards.Open(chest));
            Down.NetGuildChestReceiveAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetGuildMatchInvite(int version, EGameType gameType)
    {
        if (version != Rules.ABVersion) Refuse(ErrorCode.ERROR_ABVERSION_NOT_MATCHED);
        else if (MyGuild is not { } guild) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else ShowChat(new GuildRooms(world, guild).Begin(Me, gameType));
    }

    private void NetGuildMatchInviteCancel()
    {
        if (MyGuild is not { } guild)
        {
            Refuse(ErrorCode.ERROR_UNAUTHORIZED);
            return;
        }
        new GuildRooms(world, guild).Close(Me.ID);
        ShowChat(ErrorCode.SUCCEED);
    }

    private void NetGuildMatchInviteJoin(int version, int roomID)
    {
        if (version != Rules.ABVersion) Refuse(ErrorCode.ERROR_ABVERSION_NOT_MATCHED);
        else if (MyGuild is not { } guild) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else ShowChat(new GuildRooms(world, guild).Join(Me, roomID));
    }

    private void NetGuildShare(int matchID)
    {
        if (MyGuild is not { } guild) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (world.Matches.Records.Find(matchID) is not { } record || !MatchRecords.Lists(Me, record)) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (new GuildMatches(world, guild).TryShare(record, Me)) Down.NetGuildShareAck.Send(Net, ErrorCode.SUCCEED);
        else Refuse(ErrorCode.ERROR_GUILD_SHARE_ALREADY_EXIST);
    }

    private CardEntity? CopyOf(int id) => Me.Cards.FirstOrDefault(card => card.SerialNumber == id);

    private void ShowChat(ErrorCode code)
    {
        if (code != ErrorCode.SUCCEED)
        {
            Refuse(code);
            return;
        }
        var guild = MyGuild!;
        world.Guilds.CountTrophies(guild);
        new GuildMatches(world, guild).Refresh(Now);
        new GuildRooms(world, guild).Refresh();
        var online = world.Guilds.Members(guild).Count(GuildLife.IsOnline);
        Down.NetGuildChatAck.Send(Net, code, new GuildTalk(world, guild).Texts(), online, Sync());
    }
}
