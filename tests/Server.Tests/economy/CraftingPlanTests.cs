using AutoGen;
using Core.Tests;
using Quorvex.Server;

namespace Server.Tests;

/// <summary>What the client plans against what the server makes of it. Three of a thing make one of the next.</summary>
public sealed class CraftingPlanTests : IDisposable
{
    private const int Count = 3, Cost = 10, Hero = 1;

    // Each begins with the cheapest. The last two make each other.
    private static readonly int[][] Chains = [[501, 502, 503, 504], [511, 512], [521]];
    private static readonly int[] Circle = [531, 532];

    private readonly ClientStore store = new(
    [
        .. Chains.SelectMany(chain => chain.Select((item, place) => Record(item, chain.ElementAtOrDefault(place + 1)))),
        Record(Circle[0], Circle[1]), Record(Circle[1], Circle[0]),
        ("Card", Hero, []),
    ]);
    private readonly Player player = new(-1);

    public void Dispose() => store.Dispose();

    [Fact]
    public void What_is_planned_is_made_for_the_price_that_was_shown()
    {
        var random = new Random(14);
        for (var round = 0; round < 5000; round++)
        {
            var held = Chains.SelectMany(chain => chain).Where(_ => random.Next(4) > 0).ToDictionary(item => item, _ => random.Next(40));
            var needs = Enumerable.Range(0, 4).Select(_ => random.Next(3) == 0 ? (Item: 0, Number: 0)
                : (Item: random.GetItems(random.GetItems(Chains, 1)[0], 1)[0], Number: random.Next(1, 12))).ToArray();
            Give(held);
            var recipe = new SynthRecipe(player.Account);
            var isPlanned = recipe.Assign(Needing(needs));
            Assert.Equal(IsPossible(held, needs), isPlanned);
            if (!isPlanned || recipe.Operations.Count == 0)
                continue;
            var workshop = new Workshop(player);
            Assert.Equal(ErrorCode.SUCCEED, workshop.Plan(recipe.ToEvent()));
            Assert.Equal(workshop.Gold, recipe.Cost);
            var after = workshop.Difference.ToDictionary(change => change.Key.ID, change => change.Value);
            Assert.All(needs.Where(need => need.Item > 0).GroupBy(need => need.Item), same => Assert.True(
                held.GetValueOrDefault(same.Key) + after.GetValueOrDefault(same.Key) >= same.Sum(need => need.Number)));
        }
    }

    [Fact]
    public void Things_that_make_each_other_end_no_plan()
    {
        Give(new() { [Circle[0]] = 2 });
        Assert.False(new SynthRecipe(player.Account).Assign(Needing((Circle[0], 3))));
        Assert.False(new SynthRecipe(player.Account).Assign(Needing((504, 9000)))); // 243,000 of the cheapest
    }

    [Fact]
    public void A_chain_shows_what_comes_and_goes()
    {
        Give(new() { [501] = 30, [502] = 2, [503] = 1 });
        var recipe = new SynthRecipe(player.Account);
        Assert.True(recipe.Assign(Needing((503, 3))));
        var chain = new List<SynthRecipe.Item>();
        recipe.GetChain(recipe.Operations[0], chain);
        Assert.Equal([(501, 30, 0, 12), (502, 2, 4, 6), (503, 1, 2, 0)],
            chain.Select(item => (item.AssetID, item.PreHave, item.RecipeAdded, item.RecipeRequired)));
        Assert.True(recipe.Validate());
        player.Items.First().Count--;
        Assert.False(recipe.Validate());
    }

    private static (string, int, (string, CoreValue)[]) Record(int item, int target) =>
        ("Item", item, [("SynthesisTarget", target == 0 ? "" : $"Item:{target}"), ("SynthesisCount", Count), ("SynthesisCost", Cost)]);

    private void Give(Dictionary<int, int> held)
    {
        player.Records.Clear();
        var account = Account.Resolve(player.ID)!;
        player.Records[account.ID] = account;
        account.ItemBackpack = [.. held.Select((item, place) =>
        {
            var entity = ItemEntity.Resolve(-1 - place)!;
            (entity.Template, entity.Count) = (item.Key, item.Value);
            player.Records[entity.ID] = entity;
            return entity.ID;
        })];
    }

    private static CardEntity Needing(params (int Item, int Number)[] needs)
    {
        var (card, entity) = (Card.Resolve(Hero)!, CardEntity.Resolve(-1)!);
        for (var i = 0; i < 4; i++)
        {
            var (item, number) = needs.ElementAtOrDefault(i);
            card.setAttribute($"Material{i + 1}ID", item == 0 ? CoreValue.Null : (CoreID[])[new(Item.Category, item)]);
            card.setAttribute($"Material{i + 1}Number", number);
        }
        entity.Template = Hero;
        return entity;
    }

    /// <summary>From the dearest down: what is missing takes three times as many of the one before.</summary>
    private static bool IsPossible(Dictionary<int, int> held, (int Item, int Number)[] needs) => Chains.All(chain =>
    {
        var missing = 0;
        foreach (var item in chain.Reverse())
            missing = Math.Max(0, (missing * Count) + needs.Where(need => need.Item == item).Sum(need => need.Number) - held.GetValueOrDefault(item));
        return missing == 0;
    });
}
