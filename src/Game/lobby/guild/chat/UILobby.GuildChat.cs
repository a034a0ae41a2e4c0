using Chats = System.Collections.Generic.List<Quorvex.KSGuildChatCenter.CGuildChatBase>;
using Gift = Quorvex.KSGuildChatCenter.CGuildChatDonate;

namespace Quorvex.Game;

/// <summary>What members say, ask of each other and give. The answer to all of it is the guild's chat.</summary>
public sealed partial class UILobby
{
    /// <summary>What members gave while the player was away; asked for at each log-in.</summary>
    private static NetAsyncOperation<List<KSGuildDonateInfo>>? m_Gifts;

    /// <summary>The player has given copies of one of his cards.</summary>
    public Signal<(int num, int cardID, Gift chat)> OnGuildDonate { get; } = new();

    public void ShowCardBackpack() => DoWork(Open<UICardBackPack>(static window =>
    {
        window.Show();
        window.Refresh();
    }));

    /// <summary>Says something, beside whatever else is going on.</summary>
    public void GuildSay(string text) => StartTask(Do_GuildSay(text));

    public bool GuildDonateRequest(int cardID) => DoWork(() => QXClient.GuildDonateRequest(cardID), UIGuild.Refusal, ShowSaid);

    /// <param name="ended">Called once it is known what was given.</param>
    /// <returns>False when the lobby is busy: nothing was given.</returns>
    public bool GuildDonate(int accID, int cardID, int number, Action? ended = null) => DoWork(Do_GuildDonate(accID, cardID, number, ended));

    /// <summary>Collects what members have given to the player.</summary>
    public void GuildDonateReceive() => PostWork(Request(QXClient.GuildDonateReceive, UIGuild.Refusal));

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

    /// <summary>What the player has said himself is shown to him at once.</summary>
    private static void ShowSaid(Chats chat) => UIGuild.Instance?.ChatUI.RefreshList(chat, forceScrollDown: true);

    /// <summary>A line that was refused is the player's again.</summary>
    private static IEnumerator Do_GuildSay(string text)
    {
        var ask = Ask(() => QXClient.GuildChat(EGuildChatOperation.Say, text));
        yield return ask;
        if (ask.IsRefused(UIGuild.Refusal))
            UIGuild.Instance?.ChatUI.GiveBack(text);
        else
            ShowSaid(ask.data!);
    }

    private IEnumerator Do_GuildDonate(int accID, int cardID, int number, Action? ended)
    {
        var card = AutoGen.CardEntity.Resolve(cardID);
        var before = card?.Count ?? 0;
        var ask = Ask(() => QXClient.GuildDonate(accID, cardID, number));
        yield return ask;
        ended?.Invoke();
        if (ask.IsRefused(UIGuild.Refusal))
            yield break;
        if (ask.data!.OfType<Gift>().FirstOrDefault(asked => asked.AccID == accID) is { } gift)
            OnGuildDonate.Raise((before - (card?.Count ?? 0), cardID, gift));
        UIGuild.Instance?.ChatUI.RefreshList(ask.data, forceScrollDown: false);
    }
}
