using AutoGen;

namespace Server.Tests;

/// <summary>What a new account finds around the battle, by the real client facade.</summary>
public sealed class CommunityTests(RunningServer server) : IDisposable
{
    private readonly TimeSpan today = server.Time.Offset;

    public void Dispose() => server.Time.Offset = today;

    [Fact]
    public void A_task_pays_once_and_those_of_the_day_change_at_midnight()
    {
        using var client = Client.InLobby(server);
        var chest = Tasks(EAchievementType.Newbie).Find(task => Kind(task).Condition == "chest")!;
        Assert.Equal(ErrorCode.ERROR_ACHIEVEMENT_REWARD_NOT_FOUND, client.Wait(QXClient.AchievementReceiveReward(chest.SerialNumber)));
        Assert.Equal(ErrorCode.ERROR_ACHIEVEMENT_NOT_MATCH, client.Wait(QXClient.FinishAchievement(chest.SerialNumber)));
        Assert.Equal(ErrorCode.ERROR_ACHIEVEMENT_NOT_FOUND, client.Wait(QXClient.AchievementReceiveReward(-1)));

        client.Succeed(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen));
        Assert.True(chest.HasReward);
        client.Succeed(QXClient.AchievementReceiveReward(chest.SerialNumber));
        Assert.Equal(Kind(chest).RewardID1, QXClient.ChestResult.ChestID);
        Assert.Equal((false, true), (chest.HasReward, chest.Done));
        Assert.Equal(ErrorCode.ERROR_ACHIEVEMENT_REWARD_NOT_FOUND, client.Wait(QXClient.AchievementReceiveReward(chest.SerialNumber)));

        var today = Tasks(EAchievementType.Daily);
        Assert.Equal(5, today.Select(task => task.Template).Distinct().Count());
        Assert.All(today, task => Assert.NotEmpty(KSAccountDataCenter.GetAchievementTitle(Kind(task))));
        var refresh = today[0].Refresh;
        server.Time.Offset += TimeSpan.FromDays(1);
        client.Succeed(QXClient.GetPlayerUpdateInfo());
        Assert.Equal(today.Select(task => task.ID), Tasks(EAchievementType.Daily).Select(task => task.ID));
        Assert.All(today, task => Assert.Equal((refresh + 86400, false), (task.Refresh, task.Done)));
    }

    [Fact]
    public void Mail_is_taken_once_and_only_by_its_owner()
    {
        int other;
        using (var stranger = Client.InLobby(server))
            other = stranger.Account.ID.ID;
        using var client = Client.InLobby(server);
        client.Succeed(QXClient.RedeemCode(" lantern"));
        Assert.Equal(ErrorCode.ERROR_SHORT_OF_RESOURCE, client.Wait(QXClient.RedeemCode("LANTERN")));
        for (var tries = 0; tries < 3; tries++)
            Assert.Equal(ErrorCode.ERROR_DATA_NOT_FOUND, client.Wait(QXClient.RedeemCode("lamp")));
        Assert.Equal(ErrorCode.ERROR_WAIT_FOR_MORE, client.Wait(QXClient.RedeemCode("SAWDUST")));

        Assert.Equal(4, News());
        var mails = List(0);
        Assert.Equal(4, mails.Count);
        Assert.Equal(3, News()); // the fourth holds no gift, and has been seen now
        Assert.All(mails, mail => Assert.NotEmpty(Lookups.Text(int.Parse(mail.Title, System.Globalization.CultureInfo.InvariantCulture))));
        Assert.Equal(mails.Select(mail => mail.MailID).Skip(1).Take(2), List(1, 2).Select(mail => mail.MailID));
        var gold = client.Account.Gold;
        client.Succeed(QXClient.MailReceive(mails[0].MailID));
        Assert.Equal(gold + 500, client.Account.Gold);
        Assert.Equal(ErrorCode.ERROR_DATA_NOT_FOUND, client.Wait(QXClient.MailReceive(mails[0].MailID)));
        Assert.Equal(3, List(0).Count);

        Up.NetMailReceive.Send(CNetworkManager.Instance.Net, other, mails[1].MailID);
        client.Succeed(QXClient.Ping());
        Assert.Equal(3, List(0).Count);

        int News()
        {
            var news = QXClient.MailCount();
            client.Succeed(news);
            return news.data;
        }

        List<MailContent> List(ushort offset, ushort count = 30)
        {
            var list = QXClient.MailList(offset, count, false);
            client.Succeed(list);
            return list.data!.Contents;
        }
    }

    [Fact]
    public void Whoever_came_by_an_invitation_brings_tickets_and_is_a_friend()
    {
        int host;
        string device;
        server.Time.Offset += TimeSpan.FromDays(8); // since others have met his friends
        using (var inviter = Client.InLobby(server))
        {
            (host, device) = (inviter.Account.ID.ID, inviter.Device);
            var newcomers = Referrals(inviter);
            Assert.Equal(3, newcomers.Count);
            var ready = Status(inviter, newcomers).Where(status => status.Value.Reward > 0).ToList();
            Assert.NotEmpty(ready);
            inviter.Succeed(QXClient.RecommendReceive(0));
            Assert.Equal(ready.Sum(status => status.Value.Reward), inviter.Account.Tickets);
            inviter.Succeed(QXClient.RecommendReceive(0));
            Assert.Equal(ready.Sum(status => status.Value.Reward), inviter.Account.Tickets);
            Assert.Equal(ErrorCode.ERROR_RECOMMEND_REWARD_NOT_FOUND, inviter.Wait(QXClient.RecommendReceive(ready[0].Key)));

            var idle = newcomers.Single(one => one.View.LastLoginSecsBefore > 7 * 86400).View.PlayerID;
            Assert.Equal(ErrorCode.ERROR_RECOMMEND_DAYS_REACHED_NOT_YET, inviter.Wait(QXClient.RecommendDel(ready[0].Key)));
            inviter.Succeed(QXClient.RecommendDel(idle));
            Assert.DoesNotContain(Referrals(inviter), one => one.View.PlayerID == idle);
        }
        int guest;
        using (var invited = Client.InLobby(server))
        {
            guest = invited.Account.ID.ID;
            Assert.Equal(ErrorCode.ERROR_RECOMMEND_OWNER_ERROR, invited.Wait(QXClient.RecommendSet(guest, "")));
            invited.Succeed(QXClient.RecommendSet(host, ""));
            Assert.Equal(ErrorCode.ERROR_RECOMMEND_ALREADY_EXIST, invited.Wait(QXClient.RecommendSet(host, "")));
            Assert.Contains(host, Friends(invited));
        }
        using var again = new Client(server, device);
        again.LogIn();
        Assert.Contains(guest, Friends(again));
        Assert.Equal(ErrorCode.ERROR_RECOMMEND_OWNER_ERROR, again.Wait(QXClient.RecommendSet(guest, "")));
        server.Time.Offset += TimeSpan.FromDays(1);
        Assert.Equal(4, Referrals(again).Count);
    }

    /// <summary>The list says who is there, and an invitation finds the same.</summary>
    [Fact]
    public void Only_friends_who_are_there_hear_an_invitation()
    {
        using var client = Client.InLobby(server);
        List<int> friends = [.. Friends(client)];
        var states = QXClient.GetAccountStatus(friends);
        client.Succeed(states);
        var (away, there) = (With(EAccountStatus.Offline), With(EAccountStatus.Online));
        Assert.NotEmpty(friends);
        // Matches run so fast here that whoever is there has agreed at once: he comes last.
        foreach (var friend in away.Concat(there.Take(1)))
        {
            Assert.Equal(away.Contains(friend) ? ErrorCode.ERROR_MATCH_INVITE_OFFLINE : ErrorCode.SUCCEED, client.Wait(QXClient.MatchInvite(EGameType.NonMatchGame, friend)));
            client.Wait(QXClient.MatchInviteCancel());
        }

        List<int> With(EAccountStatus status) => friends.FindAll(friend => states.data![friend].Status == status);
    }

    [Fact]
    public void Boards_stand_in_order_and_everybody_on_them_has_a_profile()
    {
        using var client = Client.InLobby(server);
        foreach (var type in (ELeaderboardType[])[ELeaderboardType.Personal, ELeaderboardType.Human, ELeaderboardType.PersonalPrevious])
            foreach (var place in Enum.GetValues<ELeaderboardLocation>())
            {
                client.Succeed(QXClient.GetLeaderboard(type, place));
                var board = QXClient.GetCachedLeaderboard(type, place)!;
                var rows = type == ELeaderboardType.PersonalPrevious ? board.Previous : board.Current;
                Assert.InRange(rows.Count, 20, 200);
                Assert.Equal(rows.Select(row => row.trophy).OrderDescending(), rows.Select(row => row.trophy));
            }
        var best = QXClient.GetCachedLeaderboard(ELeaderboardType.Personal, ELeaderboardLocation.Global)!.Current[0];
        var detail = QXClient.GetPlayerDetail(best.accID);
        client.Succeed(detail);
        var view = detail.data!.View;
        Assert.Equal((best.name, best.trophy, 0), (view.PlayerName, view.Trophy, view.CurrentSeasonRank));
        Assert.All(CardDeck.Resolve(view.BattleDeck![0].ID)!.CardList!, card => Assert.NotNull(Card.Resolve(CardEntity.Resolve(card.ID)!.Template)));
        Assert.Equal(ErrorCode.ERROR_ACCOUNT_NOT_FOUND, client.Wait(QXClient.GetPlayerDetail(5)));
    }

    private static List<AchievementEntity> Tasks(EAchievementType type) =>
        [.. QXClient.Account!.Achievements!.Select(id => AchievementEntity.Resolve(id.ID)!).Where(task => Kind(task).Type == type)];

    private static Achievement Kind(AchievementEntity task) => Achievement.Resolve(task.Template)!;

    private static List<KSRecommendView> Referrals(Client client)
    {
        var list = QXClient.RecommendsGet(0, 30);
        client.Succeed(list);
        return list.data!;
    }

    private static Dictionary<int, KSRecommendInfo> Status(Client client, List<KSRecommendView> of)
    {
        var status = QXClient.RecommendStatusQuery([.. of.Select(one => one.View.PlayerID)]);
        client.Succeed(status);
        return status.data!;
    }

    private static List<int> Friends(Client client)
    {
        var list = QXClient.QueryFriends(FriendsQueryFilter.Manual, 0, 30);
        client.Succeed(list);
        return [.. list.data!.Select(friend => friend.View.PlayerID)];
    }
}
