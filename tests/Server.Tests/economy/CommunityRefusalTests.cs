using AutoGen;
using Quorvex.Server;
using World = Quorvex.Server.World;

namespace Server.Tests;

/// <summary>What belongs to others, what is not over yet and what was taken already: nobody gets any of it, and nothing changes.</summary>
public sealed class CommunityRefusalTests
{
    private const string BeforeEnd = "2027-01-15 13:20:00", AfterEnd = "2027-01-15 14:00:00";

    private static readonly (string Name, Action<Till, Neighbour> State, Action<NetworkDefinition, Till, Neighbour> Request, string Expected)[] Cases =
    [
        ("a private league without its password", None, Join(""), "477 -5: "),
        ("or with a wrong one", None, Join("Candle"), "477 -5: "),
        ("another group of the own league", Joined, Join("candle"), "477 -8: "),
        ("a prize before the end", Joined + At(BeforeEnd), Prize, "479 -13: "),
        ("a prize of a league of others", At(AfterEnd), Prize, "479 -5: "),
        ("a prize that was paid", Joined + At(AfterEnd) + Paid, Prize, "479 -5: "),
        ("changes to the league of another", Joined, static (net, _, _) => Up.NetLeagueEditInfo.Send(net, (byte)EditLeagueInfoFlag.Flag_Desc, "Mine", "", 0, 0, ""), "481 -5: "),
        ("the mail of another", None, static (net, _, other) => Up.NetMailReceive.Send(net, other.Player.ID, other.Mail), "620 -5: "),
        ("by its number alone", None, static (net, till, other) => Up.NetMailReceive.Send(net, till.Player.ID, other.Mail), "620 201: "),
        ("the list of it", None, static (net, _, other) => Up.NetMailList.Send(net, other.Player.ID, 0, 30, false), "618 -5: "),
        ("the task of another", None, static (net, _, other) => Up.NetAchievementReceiveReward.Send(net, other.Task.SerialNumber), "624 670: "),
        ("to end it", None, static (net, _, other) => Up.NetFinishAchievement.Send(net, other.Task.SerialNumber), "562 670: "),
        ("to end an own one that is done by playing", None, static (net, _, other) => Up.NetFinishAchievement.Send(net, other.OwnTask.SerialNumber), "562 672: "),
        ("tickets for the friend of another", None, static (net, _, other) => Up.NetRecommendReceive.Send(net, other.Friend), "261 685: "),
        ("to remove him", None, static (net, _, other) => Up.NetRecommendDel.Send(net, other.Friend), "551 685: "),
    ];

    public static TheoryData<string> Names => [.. Cases.Select(static (test, number) => $"{number + 1} {test.Name}")];

    [Theory, MemberData(nameof(Names))]
    public void Refused(string name)
    {
        using var till = new Till();
        till.Account.HighestTrophy = KSGameConfigDataCenter.GConfig.EnableLeague;
        var other = new Neighbour(till);
        var test = Cases[int.Parse(name.Split(' ')[0]) - 1];
        test.State(till, other);
        till.Ask(static net => Up.NetGetChestInfo.Send(net));
        var before = other.Records;
        Assert.Equal(test.Expected, till.Ask(net => test.Request(net, till, other)));
        Assert.Equal(before, other.Records);
    }

    private static Action<Till, Neighbour> None => static (_, _) => { };
    private static Action<Till, Neighbour> Joined => static (till, other) => till.Ask(net => Join("candle")(net, till, other));
    private static Action<Till, Neighbour> Paid => static (till, other) => till.Ask(net => Prize(net, till, other));
    private static Action<Till, Neighbour> At(string time) => (_, _) => Till.SetTime(time);

    private static Action<NetworkDefinition, Till, Neighbour> Join(string password) => (net, _, other) => Up.NetLeagueJoin.Send(net, other.League, 1, password);
    private static void Prize(NetworkDefinition net, Till till, Neighbour other) => Up.NetLeagueGetReward.Send(net, true);

    /// <summary>Somebody on the same server who has one of everything.</summary>
    private sealed class Neighbour
    {
        private readonly World world;

        public Neighbour(Till till)
        {
            world = till.World;
            Player = world.NewPlayer();
            var friend = world.NewPlayer();
            Friend = friend.ID;
            new Referrals(world, friend).Join(Player.ID);
            new Referrals(world, friend).Score(Referral.CrownsWanted);
            new Mailbox(world, Player).Send(EMailType.EMT_ACTIVITY, 1, 2, new() { [$"{Goods.GoldID}"] = 100 });
            (Task, OwnTask) = (Add(Player), Add(till.Player));
            League = new Leagues(world).Found(new() { Title = "Moth Cup", Password = "candle", Groups = ["A", "B"], Host = Player.ID, Founded = Till.Now, Start = Till.Now + 3600, Duration = 3600 });
            world.Changes.Keep();
        }

        public Player Player { get; }
        public int Friend { get; }
        public int League { get; }
        public AchievementEntity Task { get; }
        public AchievementEntity OwnTask { get; }
        public ulong Mail => new Mailbox(world, Player).Letters[0].Number;

        /// <summary>All that he has, and his league.</summary>
        public string Records => string.Join('\n', Player.Records.Values.Concat(world.Common.Records.Values));

        private AchievementEntity Add(Player player)
        {
            var task = world.Changes.Add<AchievementEntity>(player);
            (task.Level, task.HasReward) = (1, player == Player);
            player.Account.Achievements = [task.ID];
            return task;
        }
    }
}
