/*
 * Checks the JSON texts of guild chat messages in both directions. ToJsonString writes a message
 * and ToStructure reads a list of texts back, choosing the class by the number under "T". The
 * tests cover a text typed by the signed-in player, a round trip of the message classes and the
 * reading of damaged or unknown texts. Only the first test needs client data, so it alone creates
 * a store.
 */
using static Quorvex.KSGuildChatCenter;

namespace Core.Tests;

[Collection(ClientStore.Name)]
public sealed class GuildChatTests
{
    [Fact]
    public void A_said_text_names_who_says_it()
    {
        using var store = new ClientStore();
        ClientStore.SignIn(("PlayerName", "Ann"), ("GuildIdentity", 3));
        // Name and rank come from the sign-in values. Quotes are escaped but Chinese characters
        // are written as they are, and this outgoing text carries no date.
        Assert.Equal("""{"T":1,"A":-1,"N":"Ann","M":"hello \"you\" 谢谢","RO":3}""", ToJsonString("hello \"you\" 谢谢"));
    }

    [Fact]
    public void Every_kind_comes_out_as_it_was_written()
    {
        var date = new DateTime(2027, 1, 2, 3, 4, 5, DateTimeKind.Utc);
        // One side has a member and the other is empty, so the round trip must keep an empty side
        // and not drop it.
        List<Dictionary<int, CGuildLiveAndShareInfo>> sides = [new() { [-5] = new() { PlayerName = "Ann", GuildName = "Moths", GuildIcon = "GF_1", GuildIconBG = "GB_1" } }, []];
        CGuildChatBase[] chats =
        [
            new CGuildSystem { SubType = EGuildSystemType.Type2, StringID = 15, Args = ["Ann", "2"] },
            new CGuildChatMsg { AccID = -5, Name = "Ann", Msg = "hi", Identity = 2 },
            new CGuildChatDonate { AccID = -5, Name = "Ann", CardID = 7, Number = 3, NumberMax = 10, Record = new() { [-6] = 3 } },
            new CGuildRequest { AccID = -5, Name = "Ann" },
            new CGuildMatchInvite { RoomID = -5, GameType = AutoGen.EGameType.NormalGame2v2, MemberInfo = new() { [-5] = new() { Name = "Ann", Race = 1, Cards = [7, 8] } } },
            new CGuildLive { MatchID = -9, GameType = AutoGen.EGameType.NormalGame, SubDate = date, MemberInfo = sides },
            new CGuildShare { MatchID = -9, SubDate = date, MemberInfo = sides, SubType = EGuildShareType.Review, AccID = -5, Name = "Ann" },
        ];
        // The date is set for all kinds in one place and in UTC, so the result does not depend on
        // the local time zone.
        foreach (var chat in chats)
            chat.Date = date;
        var texts = chats.Select(ToJsonString).ToList();
        // Compares texts, not objects: a field lost in reading would be missing or different when
        // written again. Order is checked as well.
        Assert.Equal(texts, ToStructure(texts).Select(ToJsonString));
    }

    /// <summary>
    /// An unknown kind such as 9 is skipped without an error, and a live match may lack its
    /// members. A key foreign to a known kind, a missing key, a number given as text or one beyond
    /// 32 bits makes the text broken.
    /// </summary>
    [Theory]
    [InlineData("""{"T":1,"D":0,"A":5,"N":"a","M":"m","RO":1}""", 1)]
    [InlineData("""{"T":9,"D":0}""", 0)]
    [InlineData("""{"T":0,"D":0,"ST":0,"S":1}""", 1)]
    [InlineData("""{"T":4,"D":0,"RI":1,"GT":1,"MB":{"1":{"N":"a","RE":2,"CS":[1]}}}""", 1)]
    [InlineData("""{"T":5,"D":0,"MI":1,"GT":1,"SD":0}""", 1)]
    [InlineData("""{"T":0,"D":0,"ST":0,"S":1,"A":5}""", null)]
    [InlineData("""{"T":1,"D":0,"A":"5","N":"a","M":"m","RO":1}""", null)]
    [InlineData("""{"T":1,"D":0,"A":99999999999,"N":"a","M":"m","RO":1}""", null)]
    [InlineData("""{"T":2,"D":0,"A":5,"N":"a","C":1,"NB":0,"NM":1,"RD":{"x":1}}""", null)]
    [InlineData("""{"T":3,"D":0,"A":5}""", null)]
    [InlineData("[]", null)]
    [InlineData("{", null)]
    [InlineData("", null)]
    public void A_broken_text_is_told_from_one_of_a_later_version(string text, int? count)
    {
        // Null in the table stands for an exception, so 0 can mean a text that was read but
        // skipped.
        if (count is null) Assert.Throws<FormatException>(() => ToStructure([text]));
        else Assert.Equal(count, ToStructure([text]).Count);
    }
}
