using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Server.Tests;

/// <summary>The guild's chat, as a player sees it.</summary>
public sealed class GuildScreenTests(RunningServer server)
{
    private const int Everywhere = 40000001;

    [Fact]
    public void Whatever_stands_in_a_message_the_next_one_is_shown()
    {
        using var gamer = new Gamer(server);
        gamer.Client.Succeed(QXClient.CreateGuild("Tin Owls", "GF_1", "GB_1", "", EGuildAllowWay.DenyAllow, 0, Everywhere));
        UILobby.Instance!.GotoPage(UIGuild.Instance!);
        gamer.Rest();
        UIGuild.Instance!.ChatUI.OnPageLeave(); // asks the server no more
        using var complaints = new Complaints(LogLevel.Error);
        var (many, card) = (new string('W', 100_000), Card.Resolve(QXClient.Account!.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!).First().Template)!.SerialNumber);
        CGuildChatBase[] odd =
        [
            new CGuildChatMsg { Name = many, Msg = many, Identity = int.MaxValue },
            new CGuildChatMsg { Name = "<b>{0}</b><link=x>", Msg = "<color=#12><sprite=none>{9}", Identity = -1 },
            new CGuildSystem { StringID = int.MaxValue, Args = ["<b>", many] },
            new CGuildSystem { StringID = KSGlobalString.GUILD_CHANGE_ROLL_1, Args = ["{2}"] },
            new CGuildSystem { StringID = KSGlobalString.GUILD_CHANGE_ROLL_1, Args = ["a", "b", "99999999999"], SubType = (EGuildSystemType)99 },
            new CGuildChatDonate { Name = "", CardID = int.MinValue, Record = [] },
            new CGuildChatDonate { Name = many, CardID = card, Number = int.MinValue, NumberMax = int.MaxValue, Record = [] },
            new CGuildRequest { Name = many },
            new CGuildMatchInvite { RoomID = -9, MemberInfo = [] },
            new CGuildMatchInvite { RoomID = -9, GameType = EGameType.NormalGame2v2, MemberInfo = new() { [-9] = new() { Name = many, Race = 77, Cards = [.. Enumerable.Repeat(int.MaxValue, 99)] } } },
            new CGuildLive { MatchID = int.MinValue, MemberInfo = [] },
            new CGuildShare { SubType = EGuildShareType.Review, Name = "{0}", MemberInfo = [.. Enumerable.Repeat(Enumerable.Range(1, 9).ToDictionary(static i => i, _ => new CGuildLiveAndShareInfo { PlayerName = many, GuildIcon = "no" }), 9)] },
        ];
        var date = DateTime.UnixEpoch;
        foreach (var message in odd)
        {
            var good = new CGuildChatMsg { Name = "Ann", Msg = $"after {message.GetType().Name}", Identity = 5 };
            (message.Type, message.Date) = (KindOf(message), date = date.AddSeconds(1));
            (good.Type, good.Date) = (EGuildChatType.Message, date = date.AddSeconds(1));
            UIGuild.Instance!.ChatUI.RefreshList([message, good], forceScrollDown: true);
            var start = Environment.TickCount64;
            gamer.Rest();
            Assert.Contains(UIGuild.Instance.ChatUI.Node.GetAllBelow<Label>(), label => label.Text == good.Msg && label.Node.IsActive);
            Assert.True(Environment.TickCount64 - start < 5000, good.Msg);
        }
        Assert.Null(complaints.First);
    }

    private static EGuildChatType KindOf(CGuildChatBase message) => message switch
    {
        CGuildSystem => EGuildChatType.System,
        CGuildChatMsg => EGuildChatType.Message,
        CGuildChatDonate => EGuildChatType.Donate,
        CGuildRequest => EGuildChatType.Request,
        CGuildMatchInvite => EGuildChatType.Match,
        CGuildShare => EGuildChatType.Share,
        _ => EGuildChatType.Live,
    };
}
