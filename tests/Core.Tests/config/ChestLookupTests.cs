/*
 * Checks how chest records are turned into contents, chances and promises, and which chest a
 * victory brings. Most tests load a sheet of their own, which takes the place of the one before,
 * so those that also need arenas, cycles or items add the shared Ladder to it. Clock and player
 * are set where the result depends on them, and Dispose puts the shared store back. Broken texts
 * and unknown cards are checked through the errors that ClientStore collects.
 */
using static Quorvex.KSChestConfigDataCenter;

namespace Core.Tests;

[Collection(ClientStore.Name)]
public sealed class ChestLookupTests : IDisposable
{
    /// <summary>
    /// Two arenas and a cycle of two steps, type 6 and then type 1. Type 6 has a chest in both
    /// arenas, type 1 only in arena 2. Item 50 can become a card and item 51 cannot; the tests of
    /// promises need that difference.
    /// </summary>
    private static readonly (string, int, (string, CoreValue)[])[] Ladder =
    [
        ("ArenaConfig", 1, [("Arena", 1)]),
        ("ArenaConfig", 2, [("Arena", 2), ("Trophy", 100)]),
        ("ChestCycle", 41, [("Type", 6)]),
        ("ChestCycle", 42, [("Type", 1)]),
        ("ChestConfig", 611, [("Type", 6), ("Arena", 1), ("UnlockSecs", 60)]),
        ("ChestConfig", 612, [("Type", 6), ("Arena", 2)]),
        ("ChestConfig", 112, [("Type", 1), ("Arena", 2)]),
        ("Item", 50, [("SynthesisTarget", "Card:9")]),
        ("Item", 51, []),
        ("ZodiacActivity", 1,
            [("StartDate", "2027-01-01 00:00:00"), ("EndDate", "2027-02-01 00:00:00"), ("Item", new[] { new CoreID("Item", 50) })]),
    ];

    private readonly ClientStore store = new(Ladder);

    public void Dispose() => store.Dispose();

    /// <summary>
    /// A single number for Resource sets the minimum and leaves the maximum at 0. For Rare the
    /// first value is the lowest count, and the second is 100 when that count is above 0. With
    /// {"0":50,"1":30,"2":20} the lowest count is 0, and 30 is expected, the number beside count 1,
    /// not the sum of 30 and 20.
    /// </summary>
    [Theory]
    [InlineData("Resource", "20,40", 20, 40)]
    [InlineData("Resource", "30", 30, 0)]
    [InlineData("Rare", "2", 2, 100)]
    [InlineData("Rare", "0", 0, 0)]
    [InlineData("Rare", """{"0":50,"1":30,"2":20}""", 0, 30)]
    [InlineData("Rare", """{"1":30,"2":20}""", 1, 100)]
    [InlineData("Rare", """{"0":0}""", 0, 0)]
    public void Contents_are_summed_up(string field, string text, int first, float second)
    {
        ClientStore.Load(("ChestConfig", 1, [(field, text)]));
        var chest = GetChestConfig(1);
        Assert.Equal((first, second), field == "Rare" ? (chest.Rare, chest.RareProb) : (chest.ResourceMin, chest.ResourceMax));
    }

    /// <summary>
    /// A chance of 10000 is certain, so the least equals the lowest count. At 2500 the chips may
    /// fail to come and the least falls to 0, while the most stays 5. With no chance at all both
    /// are 0.
    /// </summary>
    [Theory]
    [InlineData(10000, "5", 5, 5)]
    [InlineData(2500, "5", 0, 5)]
    [InlineData(10000, """{"2":1,"6":1}""", 2, 6)]
    [InlineData(0, "5", 0, 0)]
    public void Chips_count_by_their_chance(int chance, string number, int least, int most)
    {
        ClientStore.Load(("ChestConfig", 1, [("ChipProb", chance), ("ChipNum", number)]));
        Assert.Equal((least, most), (GetChestConfig(1).ChipNumMin, GetChestConfig(1).ChipNumMax));
    }

    /// <summary>
    /// Resource and Total are read before Rare and stay in the result. Epic comes after it and
    /// keeps its default, although its own text is correct. The text "null" is valid JSON but holds
    /// no counts, so it counts as broken too.
    /// </summary>
    [Theory]
    [InlineData("null")]
    [InlineData("{")]
    [InlineData("[1]")]
    public void A_broken_text_ends_the_summary_there(string text)
    {
        ClientStore.Load(("ChestConfig", 1, [("Resource", "20"), ("Total", 8), ("Rare", text), ("Epic", "1")]));
        Assert.Equal(new SChestConfig { ResourceMin = 20, Total = 8 }, GetChestConfig(1));
        Assert.Contains($"[KSChestConfigDataCenter::GetChestConfig] failed to parse rare, id:ChestConfig:1, rare:{text}", store.Errors);
    }

    /// <summary>
    /// The index picks a step of the cycle, the step a type, and the trophies the arena. With 42
    /// and 100 trophies that is type 1 in arena 2, chest 112. An index of 0 begins with the first
    /// step, 41, and 43 names no step.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 100, 612)]
    [InlineData(42, 0, 100, 112)]
    [InlineData(42, 0, 99, 611)]   // too few trophies for type 1
    [InlineData(41, 4, 100, null)] // no slot is free
    [InlineData(43, 0, 100, null)]
    public void A_victory_gives_the_next_chest_of_the_cycle(int index, int taken, int trophies, int? expected)
    {
        ClientStore.Load([.. Ladder, ("GameConfig", 7, [])]);
        AutoGen.GameConfig config = CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>()!;
        // Type 1 asks for 100 trophies and otherwise gives way to type 6. With 99 the player is
        // also still in arena 1, which leads to chest 611.
        config.ChestTrophyLimit = """{"1":[100,6]}""";
        // Four slots: a negative number is a chest that the player holds, 0 a free slot.
        ClientStore.SignIn(("ChestIndex", index), ("Trophy", trophies),
            ("ChestList", Enumerable.Range(1, 4).Select(slot => new CoreID("ChestEntity", slot <= taken ? -slot : 0)).ToArray()));
        Assert.Equal(expected, GetCurrentChest()?.SerialNumber);
    }

    /// <summary>
    /// Nobody is signed in, and the 60 seconds are those of chest 611 in arena 1. Type 1 has a
    /// chest only in arena 2, hence -1.
    /// </summary>
    [Fact]
    public void A_type_without_a_chest_in_the_arena_has_no_time()
    {
        Assert.Equal(60, GetUnlockSecs(6));
        Assert.Equal(-1, GetUnlockSecs(1));
    }

    /// <summary>
    /// A chip without its number N is dropped, and a bare number after Forced is read as a card. A
    /// promise without an identity prints as ":0". Of the two Zodiac keys the later one in the text
    /// wins.
    /// </summary>
    [Theory]
    [InlineData("""{"Chip":{"CID":"Card:1001","N":3}}""", "Chip Card:1001 3")]
    [InlineData("""{"Chip":{"CID":"Card:1001"}}""", "")]
    [InlineData("""{"Forced":1005,"New":1}""", "Forced Card:1005 0")]
    [InlineData("""{"Race":2}""", "Race :0 2")]
    [InlineData("""{"ZodiacRandom":{"N":1},"ZodiacActivity":{"N":4}}""", "Zodiac Item:50 4")]
    [InlineData("""{"ZodiacActivity":{"N":4},"ZodiacRandom":{"N":1}}""", "Zodiac :0 1")]
    public void Promises_are_read(string text, string expected)
    {
        // Lies within January 2027, when ZodiacActivity 1 runs, so that its Item 50 can be found.
        ClientStore.SetTime("2027-01-15");
        ClientStore.Load([.. Ladder, ("ChestConfig", 1, [("Extends", text)])]);
        var extends = GetChestExtends(1)!;
        (string, SChestExtendsContent?)[] contents =
        [
            ("Must", extends.MustContent), ("Multiple", extends.MultipleContent), ("Forced", extends.ForcedContent),
            ("Race", extends.RaceContent), ("Chip", extends.ChipContent), ("Zodiac", extends.ZodiacContent),
        ];
        Assert.Equal(expected, string.Join(' ',
            from content in contents where content.Item2 is not null select $"{content.Item1} {content.Item2.ID} {content.Item2.Num}"));
    }

    /// <summary>
    /// The range begins at the promised number and ends at the larger of that and ChipNum, so 7
    /// with 5 gives 7 to 7. Must goes before Chip and counts only if its item can become a card:
    /// item 51 cannot, so the result is empty even though a chip is promised as well.
    /// </summary>
    [Theory]
    [InlineData("", new int[0])]
    [InlineData("""{"Chip":{"CID":"Item:50","N":3}}""", new[] { 3, 5 })]
    [InlineData("""{"Chip":{"CID":"Item:50","N":7}}""", new[] { 7, 7 })]
    [InlineData("""{"Must":{"CID":"Item:50","N":3}}""", new[] { 3, 5 })]
    [InlineData("""{"Must":{"CID":"Item:51","N":3},"Chip":{"CID":"Item:50","N":3}}""", new int[0])]
    public void Promised_chips_have_a_range(string text, int[] expected)
    {
        ClientStore.Load([.. Ladder, ("ChestConfig", 1, [("Extends", text), ("ChipProb", 5000), ("ChipNum", "5")])]);
        Assert.Equal(expected, GetChestChipNumRange(1));
    }

    [Fact]
    public void The_players_own_records_take_the_place_of_templates()
    {
        CoreID[] backpack = [new("CardEntity", -5), new("CardEntity", -6)];
        // The sheet holds no such entities; the store hands them out when asked by a negative
        // number.
        for (var i = 0; i < backpack.Length; i++)
            CoreObjectProxyManager.Instance.getCoreObject<AutoGen.CardEntity>(backpack[i])!.Template = 100 + i;
        List<List<int>> info = [[100], [3, 101, 777, 100]];
        // The first number of each list is no card and stays, even the 100 that matches a
        // template. After it 101 becomes -6 and 100 becomes -5, while the unknown 777 is kept and
        // logged.
        Assert.Equal([[100], [3, -6, 777, -5]], ConvertInfo(backpack, info));
        Assert.Contains("[KSChestConfigDataCenter::_ConvertInfo] failed to find info, id:777", store.Errors);
    }
}
