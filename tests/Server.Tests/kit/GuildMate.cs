using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Server.Tests;

/// <summary>A second player who takes part in guilds, beside the one with the real client.</summary>
public sealed class GuildMate : IDisposable
{
    private readonly Rival rival;
    private ErrorCode? code;
    private Fighter? fight;
    private int last;

    public GuildMate(RunningServer server)
    {
        rival = new(server);
        foreach (var answer in (Op<int, ErrorCode, MultiCoreObjectProxySync>[])[Down.NetGuildCreateAck, Down.NetGuildJoinAck, Down.NetGuildDropAck, Down.NetAllowJoinGuildAck,
            Down.NetGuildChangeAllowWayAck, Down.NetGuildChangeFlagAck, Down.NetGuildChangeDescAck, Down.NetGuildChangeTrophyMinAck, Down.NetGuildChangeLocationAck])
            rival.Net.Receive(answer, (int _, ErrorCode error, MultiCoreObjectProxySync sync) => Take(error, sync));
        rival.Net.Receive(Down.NetGuildChangeRoleAck, (int _, int _, ErrorCode error, MultiCoreObjectProxySync sync) => Take(error, sync));
        rival.Net.Receive(Down.NetGuildChestReceiveAck, (ErrorCode error, MultiCoreObjectProxySync sync) => Take(error, sync));
        rival.Net.Receive(Down.NetGuildShareAck, (ErrorCode error) => { code = error; });
        rival.Net.Receive(Down.NetQueryGuildInfoAck, (int _, KSGuildDetailView _, ErrorCode error, MultiCoreObjectProxySync sync) => Take(error, sync));
        rival.Net.Receive(Down.NetGuildDonateReceiveAck, (ErrorCode error, List<KSGuildDonateInfo> gifts, MultiCoreObjectProxySync sync) =>
        {
            Gifts.AddRange(gifts);
            Take(error, sync);
        });
        rival.Net.Receive(Down.NetGuildChatAck, (ErrorCode error, List<string> texts, int _, MultiCoreObjectProxySync sync) =>
        {
            Chat = ToStructure(texts);
            Take(error, sync);
        });
        rival.Net.Receive(Down.NetInGameMsgAck, (EInGameMsgType _, string text) => Banners.Add(text));
    }

    public int ID => rival.Account;
    public List<CGuildChatBase> Chat { get; private set; } = [];
    public List<KSGuildDonateInfo> Gifts { get; } = [];
    public List<string> Banners { get; } = [];

    /// <summary>The matches that he has played to the end.</summary>
    public int Matches { get; private set; }

    /// <summary>What syncs have told of a guild.</summary>
    public Guild? Guild { get; private set; }

    /// <summary>Sends something and waits for how it ended.</summary>
    public ErrorCode Ask(Action<NetworkDefinition> send)
    {
        code = null;
        rival.Work();
        if (!rival.IsConnected) rival.EnterLobby(); // the server has died
        send(rival.Net);
        rival.Until(() => code is not null);
        return code!.Value;
    }

    /// <summary>A match under way goes on without him.</summary>
    public void EnterLobby()
    {
        fight = null;
        rival.EnterLobby();
    }

    /// <summary>Plays on in the match to which the server has called him, if there is one.</summary>
    public bool Play()
    {
        rival.Work();
        if (fight is null)
        {
            if (rival.Matched is not { MatchID: not 0 } match || match.MatchID == last) return false;
            (last, fight) = (match.MatchID, new(rival, match));
        }
        if (fight.IsIn && rival.IsConnected && !fight.Work().HasEnded) return true;
        if (fight is { IsIn: true, HasEnded: true }) Matches++;
        EnterLobby();
        return false;
    }

    /// <summary>Waits until the server calls him to a match.</summary>
    public void BeCalled() => rival.Until(() => rival.Matched is { MatchID: not 0 });

    public ErrorCode Poll() => Ask(static net => Up.NetGuildChat.Send(net, 0, EGuildChatOperation.Query, ""));

    public bool Holds(int template) => rival.State!.UpdateList.Values.OfType<CardEntity>().Any(card => card.Template == template);

    public int CopyOf(int template) => rival.State!.UpdateList.Values.OfType<CardEntity>().First(card => card.Template == template).SerialNumber;

    public void Dispose() => rival.Dispose();

    private void Take(ErrorCode error, MultiCoreObjectProxySync sync)
    {
        Guild = sync.UpdateList.Values.OfType<Guild>().FirstOrDefault() ?? Guild;
        foreach (var change in sync.SyncList)
            if (change.ID.Category == AutoGen.Guild.Category) Guild?.setAttributes(change.Fields);
        code = error;
    }
}
