using System.Collections;
using Chats = System.Collections.Generic.List<Quorvex.KSGuildChatCenter.CGuildChatBase>;

namespace Quorvex.Game;

/// <summary>Guilds: joining, leaving and leading them, and what the server tells of them by itself.</summary>
public sealed partial class UILobby
{
    private static LobbyRequest<Chats>? m_ChatRequest;
    private static double m_ChatRequestEnd;

    /// <summary>The player is a member now.</summary>
    public Signal<AutoGen.Guild?> OnNetJoinGuild { get; } = new();

    /// <summary>The requests that the guild's chat answers share one answer, so one of them runs at a time.</summary>
    internal static bool IsChatAsked => m_ChatRequest is { error: ErrorCode.WAITING } && Clock.Real < m_ChatRequestEnd;

    public void GuildDonateReceive() => PostWork(Do_GuildDonateReceive());

    public void AllowJoinAck() => PostWork(Do_AllowJoinAck());

    void IClientView.MessagePushed(string json) => KSInGameMsgCenter.Show(json);

    /// <summary>Sends a request that the chat answers, as soon as the one before has ended.</summary>
    internal static IEnumerator AskChat(Func<NetAsyncOperation<Chats>> send, Action<LobbyRequest<Chats>> ended, Lost lost = Lost.Fail)
    {
        while (IsChatAsked)
            yield return null;
        var ask = m_ChatRequest = Ask(send, lost);
        m_ChatRequestEnd = Clock.Real + QXClient.CONNECTION_TIMEOUT;
        yield return ask;
        ended(ask);
    }

    /// <summary>A banner tells of each gift that came while the player was away.</summary>
    private static void ShowGifts(List<KSGuildDonateInfo>? gifts)
    {
        foreach (var gift in gifts ?? [])
            KSInGameMsgCenter.Enqueue(new KSInGameMsgCenter.CInGameMsgDonate
            {
                Type = EInGameMsgType.Donate,
                StringID = KSGlobalString.GUILD_DONATE_RECEIVE,
                Args = [gift.Name, KSInGameMsgCenter.CardName($"{gift.CardID}"), $"{gift.Number}"],
            });
    }

    private static IEnumerator Do_GuildDonateReceive()
    {
        var ask = Ask(QXClient.GuildDonateReceive);
        yield return ask;
        if (ask.isError)
            UIGuild.ErrorCode(ask.error, "GuildDonateReceive");
    }

    private IEnumerator Do_AllowJoinAck()
    {
        yield return AskChat(static () => QXClient.GuildChat(EGuildChatOperation.Query, ""), static _ => { });
        OnNetJoinGuild.Raise(UIGuild.Guild);
    }
}
