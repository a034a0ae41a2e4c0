using AutoGen;
using Core.Tests;
using Quorvex.Server;
using World = Quorvex.Server.World;

namespace Server.Tests;

public sealed class TaskTests
{
    private const int Kinds = 5, Gone = 999;

    /// <summary>He has no cards, there is no sixth kind of task, and a reward is of a kind that is gone.</summary>
    [Fact]
    public void Days_go_on_for_whoever_lacks_everything()
    {
        using var store = new ClientStore([.. SmallSheet.Records, .. Enumerable.Range(1, Kinds).Select(static kind => ("Achievement", kind,
            new (string, CoreValue)[] { ("Type", (int)EAchievementType.Daily), ("Keyword", kind == 1 ? "RandomDaily" : ""), ("Condition", "win"), ("Total", 1), ("Level1", 1), ("RewardID1", SmallSheet.Won + 1) }))]);
        ClientStore.SetTime(Till.Start);
        using var storage = new Storage(":memory:");
        var world = new World(storage, new(), seed: 1);
        var player = world.NewPlayer();
        var tasks = new Tasks(world, player);
        tasks.StartDay(Till.Now);
        var known = player.Held<AchievementEntity>(player.Account.Achievements).ToList();
        known[0].HasReward = known[1].HasReward = true;
        known[1].Template = Gone;

        tasks.StartDay(Till.Now + Days.Length);
        Assert.Equal([true, false, false, false, false], known.Select(static task => task.HasReward));
        Assert.Equal(Enumerable.Range(1, Kinds), known.Select(static task => task.Template).Order());
        tasks.Advance(known[0]);
        Assert.Equal((true, false), (known[0].Done, known[0].HasReward));
        tasks.StartDay(Till.Now + (2 * Days.Length));
        Assert.All(known, static task => Assert.False(task.Done));
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(3, 1)]
    public void Nobody_is_asked_to_improve_cards_that_are_at_their_highest_level(int level, int expected)
    {
        using var store = new ClientStore([.. SmallSheet.Records, .. new[] { "win", "upgrade" }.Select(static (deed, number) => ("Achievement", number + 1,
            new (string, CoreValue)[] { ("Type", (int)EAchievementType.Daily), ("Condition", deed), ("Total", 1), ("Level1", 1) }))]);
        ClientStore.SetTime(Till.Start);
        using var storage = new Storage(":memory:");
        var world = new World(storage, new(), seed: 1);
        var player = world.NewPlayer();
        new Rewards(world, player).Give(new CoreID(Card.Category, SmallSheet.Common), 1);
        player.Cards.Single().Lv = level;
        new Tasks(world, player).StartDay(Till.Now);
        Assert.Equal(expected, player.Account.Achievements!.Length);
    }
}
