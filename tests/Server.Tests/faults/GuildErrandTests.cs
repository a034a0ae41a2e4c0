/*
 * Lets a guild leader do his errands over a troubled connection, and checks after each that gold,
 * cards and members changed exactly once. Live keeps the expected numbers in local variables and
 * compares them with what the client knows after asking the server anew. The mate sends his part
 * directly and shows the other side: which gifts and which lines of chat arrived. The second test
 * does the same for a guild whose chat makes very long answers. Equip must come before the gamer,
 * since it prepares his account on a stopped server.
 */
using AutoGen;
using Quorvex.Server;
using static Quorvex.KSGuildChatCenter;

namespace Server.Tests;

/// <summary>The life of a guild while the connection breaks and the server dies around all that its leader does.</summary>
public sealed class GuildErrandTests(RunningServer server, ITestOutputHelper output)
{
    private const int Everywhere = 40000001;

    private static Account Me => QXClient.Account!;
    /// <summary>
    /// Null when the player is in no guild, so the count of members can be read as 0 after he has
    /// left.
    /// </summary>
    private static Guild? Mine => Me.BelongGuild is [var guild] ? Guild.Resolve(guild.ID) : null;

    [Fact]
    public void No_card_no_gold_and_no_member_is_lost_or_doubled()
    {
        // Each life has a seed of its own: SEED 1 and ERRANDS 3 use 1, 2 and 3. A life that failed
        // with 3 can be repeated alone with SEED 3 and ERRANDS 1.
        var seed = Setting.Of("SEED", 1);
        for (var left = Setting.Of("ERRANDS", 1); left > 0; left--)
            Live(new(seed++));
    }

    /// <summary>Its chat fills nearly a whole frame, so nobody could keep it as an answer.</summary>
    [Theory]
    [InlineData(Wire.Way.ToServer)]
    [InlineData(Wire.Way.ToClient)]
    public void A_talkative_guild_asks_for_cards_and_gives_them(Wire.Way way)
    {
        const int Long = 50_000;
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port, Equip());
        // Made after the gamer, because it reads the account that is logged in. No battle is shown
        // in this test, so 0 will do.
        using var place = new Errand.Place(server, battle: 0);
        var (card, longest, given) = (CardEntity.Resolve(place.Card)!, 0, 0);
        var (copies, gold) = (card.Count, Me.Gold - KSGameConfigDataCenter.GConfig.GuildCreateCost);
        // Nobody else comes in and gives something, too.
        Do(lobby => lobby.CreateGuild($"Moths {place.Mate.ID}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere));
        place.Asks(net => Up.NetGuildJoin.Send(net, 0, Mine!.ID));
        Do(lobby => lobby.AllowJoinGuild(place.Mate.ID, isAccept: true));
        place.Asks(net => Up.NetGuildDonateRequest.Send(net, place.CardOfMate));
        // The sign takes three bytes in UTF-8 where a Latin letter takes one. As many of the
        // longest lines as the guild keeps make its chat long.
        var speech = ToJsonString(new string('€', KSGlobalDefine.MAX_TEXT_LETTERS));
        for (var i = 0; i < KSGameConfigDataCenter.GConfig.GuildChatKeepCount; i++)
        {
            server.Time.Offset += TimeSpan.FromSeconds(1); // nobody may talk faster
            place.Asks(net => Up.NetGuildChat.Send(net, 0, EGuildChatOperation.Say, speech));
        }

        // Listens only from here on, so the longest answer is one that came during the errands
        // with a broken connection.
        CNetworkManager.Instance.Net.Trace += (number, length) => longest = number == Down.NetGuildChatAck.Number ? Math.Max(longest, length) : longest;
        UILobby.Instance!.OnGuildDonate.Add(gift => given += gift.num);
        for (var i = 0; i < 2; i++)
        {
            // Set again before each errand, so that every one of them meets a break of its own.
            wire.Break(Wire.Kind.Before, way);
            Do(lobby => lobby.GuildDonate(place.Mate.ID, place.Card, 1));
        }
        wire.Break(Wire.Kind.Before, way);
        Do(lobby => lobby.GuildDonateRequest(place.Card));

        // The lower bound proves that the chat really was long; without it the test could pass on
        // short answers.
        Assert.InRange(longest, Long, NetworkDefinition.MaxBody);
        // A gift carried out twice would leave fewer copies and more gold than two gifts explain.
        Assert.Equal((copies - 2, gold + 2 * KSGuildCenter.DonateBonus(1)), (card.Count, Me.Gold));
        Assert.Equal(2, given);
        place.Asks(static net => Up.NetGuildDonateReceive.Send(net));
        Assert.Equal(2, place.Mate.Gifts.Sum(static gift => gift.Number));
        Assert.Equal(ErrorCode.SUCCEED, place.Mate.Poll());
        // The mate's own request is in the chat as well, so only those of the player are counted.
        // A repeated request would make two.
        Assert.Single(place.Mate.Chat.OfType<CGuildChatDonate>(), static asked => asked.AccID == Me.ID.ID);

        void Do(Func<UILobby, bool> begin)
        {
            // The lobby may refuse to begin, so it is asked until it accepts. Only then does
            // waiting for it to be free mean that the errand is over.
            gamer.Client.Until(() => begin(UILobby.Instance!));
            gamer.Client.Until(() =>
            {
                gamer.Agree();
                return TroubledGamer.IsFree(UILobby.Instance!);
            });
        }
    }

    private void Live(Random dice)
    {
        using var player = new TroubledGamer(server, Equip(), dice, output);
        using var mate = new GuildMate(server);
        var card = Me.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!).First(card => Card.Resolve(card.Template)!.Rarity == 1 && mate.Holds(card.Template));
        var battle = Me.GameRecordList![0].ID;
        // The expected holdings from here on. The calls below change them in their arguments: 10
        // copies become 9 and 8 by the two gifts, and 9 again by the one received.
        var (number, gold, copies, cost) = (card.SerialNumber, Me.Gold, card.Count, KSGameConfigDataCenter.GConfig.GuildCreateCost);
        var bonus = KSGuildCenter.DonateBonus(1);

        Do("found", lobby => lobby.CreateGuild($"Moths {mate.ID}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere), gold -= cost, copies, 1);
        var guild = Mine!.ID;
        // The guild admits by hand, so this code, and not plain success, is the right answer to a
        // request to join.
        Ask(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED, net => Up.NetGuildJoin.Send(net, 0, guild));
        Do("let him in", lobby => lobby.AllowJoinGuild(mate.ID, isAccept: true), gold, copies, 2);
        Do("promote him", lobby => lobby.GuildChangeRole(mate.ID, EGuildIdentity.Officer), gold, copies, 2);
        Assert.Equal(mate.ID, Mine!.Officer!.Single().ID);

        Ask(ErrorCode.SUCCEED, net => Up.NetGuildDonateRequest.Send(net, mate.CopyOf(card.Template)));
        for (var i = 0; i < 2; i++)
            Do("give him a card", lobby => lobby.GuildDonate(mate.ID, number, 1), gold += bonus, --copies, 2);
        Ask(ErrorCode.SUCCEED, static net => Up.NetGuildDonateReceive.Send(net));
        Assert.Equal(2, mate.Gifts.Sum(static gift => gift.Number));

        Do("ask for one", lobby => lobby.GuildDonateRequest(number), gold, copies, 2);
        Ask(ErrorCode.SUCCEED, net => Up.NetGuildDonate.Send(net, Me.ID.ID, mate.CopyOf(card.Template), 1));
        // The lobby's method is wrapped to return true, since Run wants to know whether the errand
        // has begun.
        Do("receive it", static lobby =>
        {
            lobby.GuildDonateReceive();
            return true;
        }, gold, ++copies, 2);

        // Taken before the chest is filled and opened, as the base for the check of the rewards.
        var before = Holdings.Now();
        Errand.FillChest(server);
        Know();
        // Run and not Do, because what the chest holds is not known beforehand and no fixed gold
        // or copies could be expected.
        Assert.Equal("", Run("open the guild's chest", static lobby => lobby.GuildChestReceive()));
        Assert.False(KSGuildChestDataCenter.HasReward());
        var rewards = RewardList.Of(QXClient.ChestResult);
        Assert.NotEmpty(rewards);
        // What is held afterwards must exceed the earlier number by just the reward: 40 before and
        // a reward of 5 must give 45, while 50 would mean it was given twice. Things not held
        // before count as 0.
        Assert.All(rewards, reward => Assert.Equal(reward.Num, reward.After - before.GetValueOrDefault(reward.What)));
        (gold, copies) = (Me.Gold, card.Count);

        // The record has to be fetched first, or it could not be resolved for sharing.
        player.Gamer.Client.Succeed(QXClient.SyncGameRecords([battle]));
        Assert.Equal(QXLocalization.Get(KSGlobalString.Lobby_SHAREREPLAY), Run("show a battle", lobby => lobby.Share(GameRecord.Resolve(battle)!)));
        Do("call for a friendly one, and think better of it", static lobby => lobby.GuildMatchInvite(EGameType.NonMatchGame), gold, copies, 2);
        Assert.Equal(ErrorCode.SUCCEED, mate.Poll());
        Assert.Equal(battle, mate.Chat.OfType<CGuildShare>().Single().MatchID);
        // The invitation was withdrawn, so the mate must not find one; the battle above he must
        // find exactly once.
        Assert.Empty(mate.Chat.OfType<CGuildMatchInvite>());

        Do("remove him", lobby => lobby.DropGuild(mate.ID), gold, copies, 1);
        // A chest that he has not taken comes after him, once.
        Errand.FillChest(server);
        Know();
        // Counted after the chest is filled and before leaving, so the difference is what leaving
        // has sent.
        var letters = Letters();
        Do("leave", static lobby => lobby.DropGuild(Me.ID.ID), gold, copies, 0);
        Assert.Equal(letters + 1, Letters());
        Ask(ErrorCode.SUCCEED, net => Up.NetGuildCreate.Send(net, 0, $"Candles {mate.ID}", "GF_1", "GB_1", "", EGuildAllowWay.AutoAllow, 0, Everywhere));
        guild = mate.Guild!.ID;
        // With null for the members their number is compared with itself, that is, not checked.
        Do("join his", lobby => lobby.JoinGuild(guild.ID), gold, copies, null);
        Assert.Equal(guild, Mine!.ID);

        int Letters()
        {
            var mail = UILobby.Ask(static () => QXClient.MailList(0, 30, false));
            // The operation is moved on by hand until it has no next step, and the gamer agrees
            // meanwhile to whatever comes up.
            player.Gamer.Client.Until(() =>
            {
                player.Gamer.Agree();
                return !((System.Collections.IEnumerator)mail).MoveNext();
            });
            return mail.data!.Contents.Count;
        }

        void Ask(ErrorCode expected, Action<NetworkDefinition> send) => Assert.Equal(expected, mate.Ask(send));

        void Do(string name, Func<UILobby, bool> begin, int gold, int copies, int? members)
        {
            var read = Run(name, begin);
            // The name is part of both sides so that a failure tells which errand it was. An empty
            // text means that the player was shown no message.
            Assert.Equal((name, "", gold, copies, members ?? Mine?.MemberCount ?? 0), (name, read, Me.Gold, card.Count, Mine?.MemberCount ?? 0));
        }

        // What the player has read, when he knows what became of it.
        string Run(string name, Func<UILobby, bool> begin)
        {
            var read = player.Do(name, begin);
            Know();
            return read;
        }

        void Know()
        {
            var isKnown = false;
            // Fetches the account anew, so that the checks see what the server holds and not what
            // the client assumed.
            UILobby.Instance!.GetPlayerUpdateInfo(() => isKnown = true);
            player.Gamer.Client.Until(() =>
            {
                // A cut may come only now. The lobby asks anew by itself, and tells of it.
                player.Gamer.Agree();
                return isKnown && UIMessage.Instance is { isShown: false };
            });
        }

    }

    /// <summary>A player with copies to give, gold to found a guild, and a battle to show.</summary>
    private string Equip()
    {
        using var client = Client.InLobby(server);
        using var fighter = new Rival(server);
        // A real match is fought to its end by somebody else, and its record is put into the
        // player's list, so he has a battle to show without fighting.
        var fight = new Fighter(fighter, fighter.FindMatch(Quorvex.MatchType.NormalGame));
        fighter.Until(() => fight.Work().HasEnded);
        fighter.EnterLobby();
        var account = client.Account;
        (account.Gold, account.GameRecordList) = (1_000_000, [fighter.LastMatch().ID]);
        // Account and cards are changed in the client's objects first and written while the server
        // is down; it reads them at its next start.
        server.Kill(file =>
        {
            using var storage = new Storage(file);
            storage.Put(account.ID.ID, account.ID, storage.Pack(account));
            foreach (var card in account.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!))
            {
                card.Count = 10;
                storage.Put(account.ID.ID, card.ID, storage.Pack(card));
            }
        });
        return client.Device;
    }
}
