using AutoGen;
using Quorvex.Server;
using static Server.Tests.SmallSheet;

namespace Server.Tests;

/// <summary>As in <see cref="EconomyTests"/>: what becomes of cards and items.</summary>
public sealed class CardTests
{
    // The things that a test gives first.
    private const int First = Till.FirstRecord, Second = First - 1;

    private static readonly (string Name, Action<Till> State, Action<NetworkDefinition> Request, string Expected)[] Cases =
    [
        ("a card grows", Has(Common, 3), Grow(First), "227 0: Exp+4 Gold-5 Count-2 Lv+1"),
        ("and the player with it", Has(Common, 2) + Account(account => account.Exp = 8), Grow(First), "227 0: Exp-6 Gold-5 Level+1 Count-2 Lv+1"),
        ("to the last level", Has(Common, 2) + Account(account => (account.Exp, account.Level) = (18, 2)), Grow(First), "227 0: Exp-16 Gold-5 Level+1 Count-2 Lv+1"),
        ("and no further", Has(Common, 2) + Account(account => (account.Exp, account.Level) = (1000, 3)), Grow(First), "227 0: Exp+4 Gold-5 Count-2 Lv+1"),
        ("for some copies", Has(Common, 1), Grow(First), "227 302: "),
        ("and gold", Has(Common, 2) + Account(account => account.Gold = 4), Grow(First), "227 303: "),
        ("if there is a next step", Has(Rare, 100), Grow(First), "227 304: "),
        ("limited cards do not", Has(Limited, 100), Grow(First), "227 305: "),
        ("nor those of others", None, Grow(First), "227 302: "),

        ("a card learns", Has(Common, 1) + Has(Small, 2), Teach(First), "245 0: Gold-500 IsSPActivated=True Count-2"),
        ("once", Has(Common, 1) + Has(Small, 2) + (till => till.Player.Cards.First().IsSPActivated = true), Teach(First), "245 665: "),
        ("with the right things", Has(Common, 1) + Has(Small, 1), Teach(First), "245 661: "),
        ("for gold", Has(Common, 1) + Has(Small, 2) + Account(account => account.Gold = 499), Teach(First), "245 662: "),
        ("what it can", Has(Rare, 1), Teach(First), "245 660: "),

        ("things are sold", Has(Small, 5), Sell(First, 2), "557 0: Gold+6 Count-2"),
        ("as many as there are", Has(Small, 5), Sell(First, 6), "557 833: "),
        ("never fewer than none", Has(Small, 5), Sell(First, -1), "557 831: "),
        ("what has a price", Has(Large, 5), Sell(First, 1), "557 832: "),
        ("and is at hand", None, Sell(First, 1), "557 830: "),

        ("small things make a large one", Has(Small, 7), Make([First, 0], (0, 1, 2)), "243 0: Gold-20 ItemBackpack Count-6 +ItemEntity Count+2 Template+502"),
        ("more of those at hand", Has(Small, 3) + Has(Large, 1), Make([First, Second], (0, 1, 1)), "243 0: Gold-10 Count-3 Count+1"),
        ("in any order of steps", Has(Small, 6), Make([First, 0, 0], (1, 2, 1), (0, 1, 2)),
            "243 0: CardBackpack Gold-120 Count-6 +CardEntity Count+1 Lv+1 Template+3"),
        ("one of a limited card", Has(Large, 4), Make([First, 0], (0, 1, 2)), "243 658: "),
        ("not enough", Has(Small, 2), Make([First, 0], (0, 1, 1)), "243 652: "),
        ("too dear", Has(Small, 3) + Account(account => account.Gold = 9), Make([First, 0], (0, 1, 1)), "243 653: "),
        ("out of nothing", None, Make([0, 0], (0, 1, 1)), "243 650: "),
        ("into something else", Has(Small, 3) + Has(Shard, 1), Make([First, Second], (0, 1, 1)), "243 651: "),
        ("in a place that does not exist", Has(Small, 3), Make([First], (0, 1, 1)), "243 651: "),
        ("fewer than one", Has(Small, 3), Make([First, 0], (0, 1, -1)), "243 658: "),
    ];

    public static TheoryData<string> Names => [.. Cases.Select((test, number) => $"{number + 1} {test.Name}")];

    [Theory, MemberData(nameof(Names))]
    public void Request(string name)
    {
        var test = Cases.Single(test => name.EndsWith($" {test.Name}", StringComparison.Ordinal));
        using var till = new Till();
        test.State(till);
        Assert.Equal(test.Expected, till.Ask(test.Request));
    }

    private static Action<Till> None => static _ => { };
    private static Action<Till> Account(Action<Account> change) => till => change(till.Account);

    /// <summary>A card or an item, by its template.</summary>
    private static Action<Till> Has(int template, int count) => till =>
    {
        new Rewards(till.World, till.Player).Give(new(template < Small ? Card.Category : Item.Category, template), count);
        till.World.Changes.Keep();
    };

    private static Action<NetworkDefinition> Grow(int card) => net => Up.NetCardEvolution.Send(net, card);
    private static Action<NetworkDefinition> Teach(int card) => net => Up.NetActivateSpecialAbility.Send(net, card);
    private static Action<NetworkDefinition> Sell(int item, int count) => net => Up.NetSale.Send(net, new() { [new(ItemEntity.Category, item)] = count });

    private static Action<NetworkDefinition> Make(int[] things, params (int Source, int Target, int Count)[] steps) => net => Up.NetSynthesis.Send(net, new()
    {
        EntityIDs = [.. things.Select(thing => thing == 0 ? CoreID.Empty : new(ItemEntity.Category, thing))],
        Operators = [.. steps.Select(step => new SynthEvent.SynthOperator { IndexOfSource = step.Source, IndexOfTarget = step.Target, NumTarget = step.Count })],
    });
}
