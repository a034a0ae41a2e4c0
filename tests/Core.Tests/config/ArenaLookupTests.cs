/*
 * Checks what the arena lookups find for a number of trophies, a card, a time of day or a
 * signed-in player. The lookups are static and read the client's shared store, so each test gets
 * it filled anew and clears it in Dispose. The collection keeps these tests from running beside
 * others that use the same store.
 */
using static Quorvex.KSArenaConfigDataCenter;

namespace Core.Tests;

[Collection(ClientStore.Name)]
public sealed class ArenaLookupTests : IDisposable
{
    /// <summary>
    /// Three arenas from 10, 400 and 800 trophies on. Fields are left out on purpose, to show what
    /// the lookups give without them.
    /// </summary>
    private readonly ClientStore store = new(
        ("GameConfig", 7, []),
        ("ArenaConfig", 11, [("Arena", 1), ("Trophy", 10), ("Icon", "low"), ("Resource", 5), ("Donate", "1,5,10"), ("Normal", Cards(1, 2))]),
        ("ArenaConfig", 12, [("Arena", 2), ("Trophy", 400), ("Icon", "middle"), ("Resource", 9), ("Rare", Cards(3))]),
        ("ArenaConfig", 13, [("Arena", 3), ("Trophy", 800), ("Icon", "high"), ("ResetTrophy", 400), ("Legendary", Cards(4))]),
        ("Card", 1, [("Rarity", 1)]),
        ("Card", 2, [("Rarity", 1), ("OpenDate", "2027-01-31 18:00:00")]),
        ("Card", 3, [("Rarity", 4)]),
        ("Card", 4, [("Rarity", 4)]));

    public void Dispose() => store.Dispose();

    /// <summary>
    /// The arena is the highest one whose Trophy is reached: 399 still gives arena 1, 400 gives
    /// arena 2. Below 10 there is none, so 0 and an empty icon. The reset is -1 where the arena
    /// names no ResetTrophy.
    /// </summary>
    [Theory]
    [InlineData(9, 0, "", -1)]
    [InlineData(10, 1, "low", -1)]
    [InlineData(399, 1, "low", -1)]
    [InlineData(400, 2, "middle", -1)]
    [InlineData(5000, 3, "high", 400)]
    public void Trophies_reach_an_arena(int trophies, int arena, string icon, int reset) =>
        Assert.Equal((arena, icon, reset), (GetArena(trophies), GetIcon(trophies), GetResetTrophy(trophies)));

    [Fact]
    public void What_an_arena_does_not_say_is_nothing()
    {
        Assert.Equal([1, 5, 10], GetDonate(10)!);
        Assert.Null(GetDonate(0));
        // Expects 2, although the store holds an arena 3.
        Assert.Equal(2, GetHighestArena());
        Assert.Equal(CoreID.Empty, GetNameID(1));
    }

    /// <summary>
    /// Card 2 opens at 18:00:00 and counts from that very second. The others have no OpenDate and
    /// show at both times.
    /// </summary>
    [Theory]
    [InlineData("2027-01-31 17:59:59", new[] { 1, 3, 4 })]
    [InlineData("2027-01-31 18:00:00", new[] { 1, 2, 3, 4 })]
    public void Cards_appear_at_their_hour(string now, int[] expected)
    {
        ClientStore.SetTime(now);
        Assert.Equal(expected, GetAllCards(includeNotPublished: false).Select(card => card.ID));
        Assert.Equal(4, GetAllCards(includeNotPublished: true).Count);
    }

    /// <summary>
    /// Cards 3 and 4 have the same rarity. Arena 3 lists card 4 under Legendary, so it is found;
    /// card 3 is listed only under Rare, where its rarity does not lead.
    /// </summary>
    [Fact]
    public void A_card_is_looked_for_among_its_rarity()
    {
        Assert.Equal(3, ResolveArenaWithCard(AutoGen.Card.Resolve(4))?.Arena);
        Assert.Null(ResolveArenaWithCard(AutoGen.Card.Resolve(3)));
    }

    /// <summary>
    /// The twentieth win uses up the day: with 19 the 9 gold of arena 2 are paid, with 20 nothing.
    /// Once the clock reaches the refresh time, the old count no longer matters.
    /// </summary>
    [Theory]
    [InlineData(20, "2027-01-01 00:00:00", 0)]
    [InlineData(19, "2027-01-01 00:00:00", 9)]
    [InlineData(20, "2027-01-02 00:00:00", 9)]
    public void A_days_wins_pay_only_so_often(int wins, string now, int gold)
    {
        ClientStore.SetTime(now);
        ClientStore.SignIn(("BattleRewardValidTimes", wins), ("BattleRewardValidTimesRefresh", ClientStore.Unix("2027-01-02 00:00:00")));
        Assert.Equal(gold, GetResource(500));
    }

    [Fact]
    public void A_new_data_sheet_shows_at_once()
    {
        // Asked before the new sheet is loaded, so that an answer kept from the old one would show
        // up below.
        Assert.Equal(3, GetArena(5000));
        ClientStore.Load(("ArenaConfig", 14, [("Arena", 4), ("Trophy", 0)]));
        Assert.Equal(4, GetArena(5000));
    }

    private static CoreID[] Cards(params int[] ids) => Array.ConvertAll(ids, id => new CoreID("Card", id));
}
