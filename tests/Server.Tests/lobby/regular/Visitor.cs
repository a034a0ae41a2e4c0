using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Server.Tests;

/// <summary>A second player on the same server. He follows the first one into his guild; they talk, give each other cards and play.</summary>
internal sealed class Visitor(RunningServer server) : IDisposable
{
    private readonly GuildMate mate = new(server);
    private bool isWaiting;

    /// <summary>How often the two have played.</summary>
    public int Matches => mate.Matches;

    private static Account Host => QXClient.Account!;

    /// <summary>He is there from now on, until the server dies.</summary>
    public void Come()
    {
        mate.EnterLobby();
        isWaiting = true;
    }

    /// <summary>What he does while the other one plays; he speaks when both look at the guild.</summary>
    public void Work()
    {
        if (mate.Play() || !isWaiting || !UIGuild.IsShow || Host.BelongGuild is not [var guild]) return;
        isWaiting = false;
        if (mate.Guild?.ID != guild)
        {
            if (mate.Guild is not null) mate.Ask(net => Up.NetGuildDrop.Send(net, 0, new(Account.Category, mate.ID)));
            mate.Ask(net => Up.NetGuildJoin.Send(net, 0, guild));
        }
        if (mate.Poll() != ErrorCode.SUCCEED) return; // not let in yet
        mate.Ask(static net => Up.NetGuildChat.Send(net, 0, EGuildChatOperation.Say, """{"T":0,"M":"Anybody here?"}"""));
        if (mate.Chat.OfType<CGuildChatDonate>().FirstOrDefault(asked => asked.AccID == Host.ID.ID && mate.Holds(asked.CardID)) is { } wish)
            mate.Ask(net => Up.NetGuildDonate.Send(net, wish.AccID, mate.CopyOf(wish.CardID), 1));
        mate.Ask(static net => Up.NetGuildDonateReceive.Send(net));
        if (Host.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!).Where(card => card.Count > 0 && mate.Holds(card.Template)).MaxBy(static card => card.Count) is { } wanted)
            mate.Ask(net => Up.NetGuildDonateRequest.Send(net, mate.CopyOf(wanted.Template)));
        mate.Ask(static net => Up.NetGuildMatchInvite.Send(net, KSGameConfigDataCenter.GConfig.ABVersion, EGameType.NonMatchGame));
    }

    public void Dispose() => mate.Dispose();
}
