/*
 * Checks how the info rows of a card turn a formula and a parameter into values, texts and
 * differences between levels. The constructor starts a headless engine and loads the data sheet
 * into the shared store, from which the records come. Some tests build a row of their own and use
 * the small collection held here; the others load the real collection from its bundle, after
 * AssetBundleLoader.Initialize. Dispose empties the bundles and the store again, since both
 * outlive a test.
 */
using Quorvex;
using Quorvex.Game;
using static Quorvex.Game.QXCard.Info;

namespace Game.Tests;

/// <summary>With the game's own records, so that every card is tried too.</summary>
public sealed class CardInfoTests : IDisposable
{
    private const int Squire = 101210100;

    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly CoreObjectProxyManager store = CoreObjectProxyManager.Instance;
    private readonly QXContentCollection cards = new() { m_Cards = [new() { ID = 7, Rarity = KSGlobalEnum.CARD_RARITY.LENGENDARY }] };
    private readonly Engine engine;

    public CardInfoTests()
    {
        Assets.Use(typeof(QXCard).Assembly);
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        Assert.True(store.loadBinary(File.ReadAllBytes(ContentFolder.PathOf(ContentFolder.DataSheet))));
    }

    public void Dispose()
    {
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        engine.Dispose();
        store.unload();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The expected value is an object, so its number type counts too: a boxed 3 does not equal
    /// 3.0. Link 7 leads to the only card in the small collection, while -1 matches none and gives
    /// 0. The leveled formula runs from the first field at level 1, a Cost of 3, to the second at
    /// level 13, a MaxLV of 13.
    /// </summary>
    [Theory]
    [InlineData(Formula.FixedValue, "so it is", 0, 1, "so it is")]
    [InlineData(Formula.FieldNumber, "GameConfig:1:Nothing", 0, 1, 0.0)]
    [InlineData(Formula.LevelInterpreted, "2", 7, 9, 3)] // 9 of 13 levels, where the other card has 5
    [InlineData(Formula.LevelInterpreted, "", 7, 1, 1)]
    [InlineData(Formula.UnitHP, "", -1, 5, 0)]
    [InlineData(Formula.EffectDamage, "", -1, 5, 0)]
    [InlineData(Formula.CustomInterpreted, "Card:101210100:Cost", 0, 5, 0)]
    [InlineData(Formula.CustomInterpreted, "Card:101210100:Cost,Card:101210100:Cost", 0, 3, 48)] // 3 x 4 x 4
    [InlineData(Formula.LeveledCustomInterpreted, "Card:101210100:Cost,Card:101210100:MaxLV", 0, 1, 3.0)]
    [InlineData(Formula.LeveledCustomInterpreted, "Card:101210100:Cost,Card:101210100:MaxLV", 0, 13, 13.0)]
    [InlineData((Formula)77, "", 0, 1, null)]
    public void Values_follow_their_formula(Formula formula, string parameter, int link, int level, object? value)
    {
        var row = new QXCard.Info { valueType = formula, parameter = parameter, linkId = link };
        Assert.Equal(value, row.GetValue(cards, store.getCoreObject<AutoGen.Card>(Squire), level));
    }

    [Fact]
    public void A_factor_counts_only_where_the_row_says_so()
    {
        // The last part of the parameter is the factor. With a Cost of 3 the row first gives 3,
        // and only as a Multiplier 3 x 0.5 = 1.5.
        var row = new QXCard.Info { valueType = Formula.FieldNumber, parameter = $"Card:{Squire}:Cost:0.5" };
        Assert.True(row.TryParse_FieldNumber(out var plain));
        row.numberFormat = NumberFormat.Multiplier;
        Assert.True(row.TryParse_FieldNumber(out var half));
        Assert.Equal((3, 1.5), (plain, half));
    }

    [Fact]
    public void Every_card_tells_its_numbers_and_grows()
    {
        AssetBundleLoader.Initialize();
        var collection = AssetBundleLoader.LoadAsset<QXContentCollection>("module/contentcollection", "contentcollection")!;
        Assert.All(collection.m_Cards, card =>
        {
            Assert.All(card.infoList, row =>
            {
                var record = store.getCoreObject<AutoGen.Card>(card.ID);
                // Wants a digit other than 0 or a capital letter, so a row that tells only "0"
                // fails.
                Assert.Matches("[1-9A-Z]", row.GetContent(collection, record, 1, useDescription: false));
                Assert.DoesNotContain("{", row.GetNextDifferenceValue(collection, card.Rarity, 1, out var more));
                Assert.True(row.valueType is not (Formula.UnitHP or Formula.EffectDamage) || more > 0);
                // At the highest level there is nothing left to gain, so the difference must be
                // exactly 0 for every formula.
                row.GetNextDifferenceValue(collection, card.Rarity, QXCard.GetDefaultCardMaxLV(record), out more);
                Assert.Equal(0, more);
            });
            // GetCard answers an unlisted ID with the default card instead of failing, so
            // comparing the IDs is what reveals a hint to a missing card.
            Assert.All(card.combinationList, hint => Assert.Equal(hint.AssetID, collection.GetCard(hint.AssetID).ID));
        });
    }

    [Theory]
    [InlineData("Keep", "Ambush")]
    [InlineData("Obelisk", "Overture")] // its heir has the same power
    public void A_core_tells_of_its_power_once(string core, string power)
    {
        AssetBundleLoader.Initialize();
        var collection = AssetBundleLoader.LoadAsset<QXContentCollection>("module/contentcollection", "contentcollection")!;
        QXModuleManager.Assets = collection;
        var info = AssetBundleLoader.LoadAsset<Node>("resource/window", "CARDINFO_WINDOW")!.Instantiate(null!).GetBelow<UICardInfoDescription>(inactive: true)!;
        info.ResetRAW(store.getCoreObject<AutoGen.Card>(collection.m_Cards.First(card => card.name == core).ID)!, 1);
        // Inactive labels are searched too, so a second mention fails even while it is hidden.
        Assert.Single(info.Node.GetAllBelow<Label>(inactive: true), label => label.Text == power);
    }
}
