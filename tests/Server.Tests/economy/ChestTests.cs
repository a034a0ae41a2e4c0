using Core.Tests;
using Quorvex.Server;

namespace Server.Tests;

public sealed class ChestTests
{
    private static readonly HashSet<CoreID> NoCards = [];

    [Fact]
    public void A_hundred_thousand_chests_keep_what_their_kind_promises()
    {
        using var store = new ClientStore([.. SmallSheet.Records, ("ChestConfig", SmallSheet.Mixed,
        [
            ("Type", 5), ("Arena", 1), ("Normal", true), ("Total", 20), ("Resource", "10,12"), ("StoneProb", 2500), ("StoneNum", "3"),
            ("Rare", """{"2":1,"4":3}"""), ("Epic", """{"0":4,"1":1}"""), ("Legendary", """{"0":99,"1":1}"""),
            ("ExtraCardKindProb", """{"1":1,"2":1}"""), ("ExtraCardRarityProb", """{"N":1,"R":1}"""),
            ("ChipProb", 1000), ("ChipNum", "2"), ("MaterialKindProb", """{"1":1,"2":1}"""), ("MaterialRarityProb", """{"S":1,"L":1}"""),
            ("MaterialNum", """{"S":[2,4],"L":[1,1]}"""),
        ])]);
        ClientStore.SetTime(Till.Start);
        var chest = AutoGen.ChestConfig.Resolve(SmallSheet.Mixed)!;
        const int chests = 100_000;
        var counts = new Dictionary<string, int>();
        for (var seed = 0; seed < chests; seed++)
        {
            var goods = ChestFiller.Fill(chest, new(seed), NoCards);
            Assert.InRange(goods.Gold, 10, 12);
            Assert.Equal(20, goods.Cards.Sum(card => card[0]));
            Assert.All(goods.Materials, item => Assert.InRange(item[0], item[1] == SmallSheet.Small ? 2 : 1, item[1] == SmallSheet.Small ? 4 : 1));
            Count($"gold {goods.Gold}");
            Count($"diamonds {goods.Diamonds}");
            foreach (var card in goods.Cards)
                Count($"card {card[1]}");
            foreach (var chip in goods.Chips)
                Count($"chip {chip[1]} x {chip[0]}");
            Count($"rares {goods.Cards.Where(card => card[1] is SmallSheet.Rare or SmallSheet.OtherRare).Sum(card => card[0])}");
        }

        (string What, double Share)[] expected =
        [
            ("gold 10", 1 / 3.0), ("gold 11", 1 / 3.0), ("gold 12", 1 / 3.0), ("diamonds 0", 0.75), ("diamonds 3", 0.25),
            ("rares 2", 0.25), ("rares 4", 0.75), ($"card {SmallSheet.Epic}", 0.2), ($"card {SmallSheet.Legend}", 0.01),
            ($"chip {SmallSheet.Shard} x 2", 0.1),
        ];
        foreach (var (what, share) in expected)
            Assert.Equal(share, counts.GetValueOrDefault(what) / (double)chests, 0.006);
        // Nothing limited, nothing to come, and nothing of later arenas.
        var known = new[] { SmallSheet.Common, SmallSheet.OtherCommon, SmallSheet.Rare, SmallSheet.OtherRare, SmallSheet.Epic, SmallSheet.Legend };
        Assert.Equal(known.Select(card => $"card {card}").Order(), counts.Keys.Where(key => key.StartsWith("card", StringComparison.Ordinal)).Order());

        void Count(string what) => counts[what] = counts.GetValueOrDefault(what) + 1;
    }

    [Theory]
    [InlineData("""{"Must":{"CID":"Card:12","N":3}}""", "12 x 3")]
    [InlineData("""{"Forced":11}""", "11 x 4")]
    [InlineData("""{"Race":2}""", "1 x 10")]
    [InlineData("""{"Multiple":{"CID":"Item:502","N":7}}""", "502 x 7")]
    [InlineData("""{"Chip":{"CID":"Item:504","N":5}}""", "504 x 5")]
    [InlineData("""{"ZodiacActivity":{"N":2}}""", "503 x 2")]
    public void Named_contents_are_always_there(string extends, string expected)
    {
        using var store = new ClientStore([.. SmallSheet.Records.Where(record => record.Id != SmallSheet.Common || record.Category != "Card"),
            ("Card", SmallSheet.Common, [("Rarity", 1), ("Race", 2)]),
            ("ZodiacActivity", 1, [("Item", new CoreID[] { new("Item", 503) }), ("StartDate", "2027-01-01 00:00:00"), ("EndDate", "2027-02-01 00:00:00")]),
            ("ChestConfig", SmallSheet.Mixed, [("Arena", 1), ("Normal", true), ("Total", 10), ("Rare", extends.Contains("Race", StringComparison.Ordinal) ? "" : "4"), ("Extends", extends)])]);
        ClientStore.SetTime(Till.Start);
        for (var seed = 0; seed < 50; seed++)
        {
            var goods = ChestFiller.Fill(AutoGen.ChestConfig.Resolve(SmallSheet.Mixed)!, new(seed), NoCards);
            Assert.Contains(expected, goods.All.Select(entry => $"{entry.Key.ID} x {entry.Value}"));
            Assert.Equal(10, goods.Cards.Sum(card => card[0]));
        }
    }

    [Fact]
    public void Every_chest_of_the_game_holds_as_much_as_it_says()
    {
        using var store = new ClientStore();
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(ContentFolder.PathOf(ContentFolder.DataSheet)));
        foreach (var chest in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ChestConfig>())
            for (var seed = 0; seed < 20; seed++)
            {
                var goods = ChestFiller.Fill(chest, new(seed), NoCards);
                Assert.True(goods.All.Any(), $"{chest.ID} is empty");
                Assert.True(goods.Cards.Sum(card => card[0]) == chest.Total, $"{chest.ID} has {goods.Cards.Sum(card => card[0])} cards, not {chest.Total}");
                var told = KSChestConfigDataCenter.GetChestConfig(chest.ID);
                int[] least = [told.ResourceMin, told.Material, told.Rare, told.Epic, told.Legendary, told.ChipNumMin];
                int[] held = [goods.Gold, goods.Materials.Count, CardsOf(goods, 2), CardsOf(goods, 3), CardsOf(goods, 4), goods.Chips.Sum(static chip => chip[0])];
                Assert.True(least.Zip(held).All(static pair => pair.First <= pair.Second), $"{chest.ID} has {string.Join(' ', held)}, not {string.Join(' ', least)}");
            }
        Assert.Empty(store.Errors);

        static int CardsOf(Goods goods, int rarity) => goods.Cards.Where(card => AutoGen.Card.Resolve(card[1])!.Rarity == rarity).Sum(static card => card[0]);
    }

    /// <summary>Those of the tutorial, the free ones and his first victories, as they come.</summary>
    [Fact]
    public void A_newcomer_finds_new_cards_in_at_least_four_of_his_first_ten_chests()
    {
        using var store = new ClientStore();
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(ContentFolder.PathOf(ContentFolder.DataSheet)));
        int[] chests = [520010001, 520010004, 520000000, 520001000, 520002000, 520001000, 520000000, 520003000, 520002000, 520002001];
        var finds = new int[chests.Length + 1];
        for (var seed = 0; seed < 1000; seed++)
        {
            var (known, luck) = (KSArenaConfigDataCenter.Arenas.SelectMany(arena => arena.Starters ?? []).ToHashSet(), new Luck(seed));
            finds[chests.Count(chest =>
            {
                var had = known.Count;
                known.UnionWith(ChestFiller.Fill(AutoGen.ChestConfig.Resolve(chest)!, luck, known).All.Select(entry => entry.Key).Where(id => id.Category == AutoGen.Card.Category));
                return known.Count > had;
            })]++;
        }
        Assert.True(finds[..4].Sum() == 0, $"newcomers by chests with a find: {string.Join(' ', finds)}");
    }
}
