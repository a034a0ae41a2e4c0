/*
 * Lists what a player can ask for in the lobby, as errands that a test can send, cut off and send
 * again. Begin takes a Place, settles there what is to be asked for, and returns a function that
 * sends the same request at each call. Equip and Outfit first write a well supplied player into
 * the storage of a stopped server; Place then adds a guild mate, friends and a movable clock.
 * Nearly everything reads the account of the client now logged in, so a client must be in the
 * lobby before Outfit is called or a Place is made. The errands build on each other and belong in
 * the order of the list.
 */
using System.Text.Json;
using AutoGen;
using Quorvex.Battle;
using GameRecord = AutoGen.GameRecord;

namespace Server.Tests;

/// <summary>Something that a player asks for in the lobby and that changes something.</summary>
/// <param name="Begin">What he taps. What is sent may be asked for more than once.</param>
internal sealed record Errand(string Name, Func<Errand.Place, Func<NetAsyncOperation>> Begin)
{
    private const int Plenty = 1_000_000, Shavings = 140100101, Peg = 140100102, TinBox = 520002000, PrizeBox = 520010001, Everywhere = 40000001, Thimble = 561020001, Weekend = 40200001;

    /// <summary>Nobody else's records have these numbers: so many are free for the server behind those of each outfit.</summary>
    private const int Room = 10_000;

    /// <summary>
    /// Counts down for the whole process and is not reset, so outfits made one after another share
    /// no number.
    /// </summary>
    private static int lastNumber = -1_000_000;

    /// <summary>In this order, for some need what others bring.</summary>
    public static readonly Errand[] All =
    [
        // The answers to these two do not tell what has changed; the next one does.
        With("choose a deck", _ => Deck(0).OrderDescending().ToArray(), cards =>
        {
            // The cards are those already in the deck, only sorted the other way round, so the
            // request names nothing that the player lacks.
            QXClient.CommitDeck(new() { DeckIndex = 1, DeckList = [new() { DeckIndex = 0, CardList = cards }] });
            return QXClient.GetPlayerUpdateInfo();
        }),
        With("take a name", _ => "Rook", name =>
        {
            QXClient.SetPlayerName(name);
            return QXClient.GetPlayerUpdateInfo();
        }),
        With("improve a card", _ => Me.CardBackpack![0].ID, QXClient.CardEvolution),
        With("wake a card", _ => Me.CardBackpack!.First(card => Kind(card).SpecialAbilityID != 0).ID, QXClient.ActivateSpecialAbility),
        With("make a thing", _ => new SynthEvent { EntityIDs = [Thing(Shavings), Thing(Peg)], Operators = [new() { IndexOfTarget = 1, NumTarget = 2 }] }, QXClient.Synthesis),
        With("sell things", _ => Thing(Peg), peg => QXClient.Sale(new() { [peg] = 3 })),
        With("open the free chest", () => QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen)),
        With("get a chest for learning", _ => PrizeBox, QXClient.TutorialChest),
        With("wait for a chest", _ => Me.ChestList![0].ID, chest => QXClient.UnlockChest(chest, EChestUnlockMode.StartCountdown)),
        With("wait less for a video", _ => Me.ChestList![0].ID, chest => QXClient.SpeedUpUnlockChestSync(chest, EChestSpeedUpMode.WATCHING_AD)),
        With("buy it open", _ => Me.ChestList![0].ID, chest => QXClient.UnlockChest(chest, EChestUnlockMode.PayToOpen)),
        With("open the crown chest", () => QXClient.UnlockChest(0, EChestUnlockMode.DailyCrownOpen)),
        With("take a newcomer's gift", _ => true, QXClient.LoginRewardSync),
        With("take the gift of the day", _ => false, QXClient.LoginRewardSync),
        With("take the chest of a watched video", _ => ESaveForAdsType.ESFAT_WIN, QXClient.RewardedVideoAdSync),
        With("buy a card", _ => JsonSerializer.Deserialize<Dictionary<int, int>>(Me.ShopCards)!.Keys.First(), card => QXClient.BuyShopItem(EShopType.Card, card, 1)),
        With("buy a chest", _ => Articles(EShopType.Chest)[0].ID, chest => QXClient.BuyShopItem(EShopType.Chest, chest, 1)),
        With("buy gold", _ => 500, QXClient.ShopBuyResource),
        With("order diamonds", _ => Thimble, article => QXClient.BuyShopNTDItem(EShopType.Stone, article, 1)),
        With("open the streak's chest", () => QXClient.OpenStreakWinChest()),
        With("take a season's reward", () => QXClient.SeasonReward(ESeasonRewardType.Fixed, 0)),
        With("choose another", _ => 1, which => QXClient.SeasonReward(ESeasonRewardType.Choose, which)),
        With("turn the wheel", _ => EFortuneWheelType.Multiple, QXClient.FortuneWheelExec),
        With("read the mail", _ => false, order => QXClient.MailList(0, 30, order)),
        With("collect a mail", _ => ((ulong)Me.CreateDate * 1_000_000) + 2, QXClient.MailReceive),
        With("redeem a code", _ => "SAWDUST", QXClient.RedeemCode),
        With("take a task's reward", _ => Me.Achievements![0].ID, QXClient.AchievementReceiveReward),
        With("say that a page was visited", _ => Me.Achievements![0].ID, QXClient.FinishAchievement),
        With("receive friends' tickets", _ => 0, QXClient.RecommendReceive),
        With("name who has invited him", place => place.Mate.ID, mate => QXClient.RecommendSet(mate, "")),
        With("get a code for another device", () => QXClient.applyAccountTransfer()),
        With("watch a battle again", place => place.Battle, battle => QXClient.GetGameRecord(GameRecord.Resolve(battle)!)),

        With("found a guild", place => $"Moths {place.Mate.ID}", name => QXClient.CreateGuild(name, "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere)),
        With("let somebody in", place => place.Asks(net => Up.NetGuildJoin.Send(net, 0, Mine.ID)), mate => QXClient.AllowJoinGuild(mate, isAccept: true)),
        With("promote him", place => place.Mate.ID, mate => QXClient.GuildChangeRole(mate, EGuildIdentity.Officer)),
        With("say something", _ => "Good evening", text => QXClient.GuildChat(EGuildChatOperation.Say, text)),
        With("show a battle", place => place.Battle, QXClient.GuildShare),
        With("ask for a card", place => place.Card, QXClient.GuildDonateRequest),
        With("give one", place => (Mate: place.Asks(net => Up.NetGuildDonateRequest.Send(net, place.CardOfMate)), place.Card), gift => QXClient.GuildDonate(gift.Mate, gift.Card, 1)),
        With("receive one", place => place.IsGivenBack(), _ => QXClient.GuildDonateReceive()),
        With("open the guild's chest", place => place.FillChest(), _ => QXClient.GuildChestReceive()),
        With("let everybody in", _ => EGuildAllowWay.AutoAllow, QXClient.GuildChangeAllowWay),
        With("change its mark", _ => "GF_2", mark => QXClient.GuildChangeFlag(mark, "GB_2")),
        With("describe it", _ => "Quiet people", QXClient.GuildChangeDesc),
        With("want more of others", _ => 100, QXClient.GuildChangeTrophyMin),
        With("move it", _ => Everywhere + 1, QXClient.GuildChangeLocation),
        With("remove him", place => place.Mate.ID, QXClient.DropGuild),
        With("leave", _ => Me.ID.ID, QXClient.DropGuild),
        With("join another", place => place.FoundGuild(), QXClient.JoinGuild),

        With("look for a league", QXClient.QueryRecommendedLeague),
        With("found a league", _ => "Moths", name => QXClient.CreateLeague(name, "Old", """["One","Two"]""", 1800, 0, 0, "")),
        With("describe the league", _ => "Older", text => QXClient.EditLeagueInfo(EditLeagueInfoFlag.Flag_Desc, text, "", 0, 0, "")),
        With("join it", _ => Me.LeagueID, league => QXClient.JoinLeague(league, 0, "")),
        With("take its prize", place => place.Pass(TimeSpan.FromHours(3)), _ => QXClient.GetLeagueReward(true)),
        With("give a friend up", place => place.LoseFriend(), QXClient.RecommendDel),
    ];

    /// <summary>
    /// Follows whichever client is logged in at the moment, and must not be read before one is.
    /// </summary>
    private static Account Me => QXClient.Account!;

    /// <summary>A new player who has all that he needs, and comes back with the device of this name.</summary>
    public static string Equip(RunningServer server, Action<Account> change, int chests = 1)
    {
        // The outfit is built on the client's own objects, then stored under the player's number
        // while the server is down. The client is gone when this returns, so the caller has to log
        // in anew with the device.
        using var client = Client.InLobby(server);
        var records = Outfit(chests);
        // Comes after Outfit so that it can override what that has set. The account itself is
        // among the records, so the change is stored with them.
        change(Me);
        server.Kill(file =>
        {
            using var storage = new Quorvex.Server.Storage(file);
            foreach (var record in records)
                storage.Put(Me.ID.ID, record.ID, storage.Pack(record));
        });
        return client.Device;
    }

    /// <summary>What the player needs for all errands.</summary>
    /// <param name="chests">So many of his slots have a locked one.</param>
    public static List<CoreObjectProxy> Outfit(int chests = 1)
    {
        // Leaves the gap before the first record is numbered: the first outfit starts from
        // -1,010,000, and its first new record gets -1,010,001.
        lastNumber -= Room;
        var streak = KSGameConfigDataCenter.GConfig.StreakWinChestStart;
        CoreID tin = new(ChestConfig.Category, TinBox);
        // The account comes along because the lists set below are part of it. Without it the new
        // records would be stored, but nothing would point to them.
        List<CoreObjectProxy> outfit = [Me];
        (Me.Gold, Me.Diamond, Me.Tickets, Me.ChestDailyCrownCount, Me.StreakChest) = (Plenty, Plenty, Plenty, 100, streak);
        (Me.SeasonReward, Me.SeasonChooseReward) = ([tin], [tin, tin, tin]);
        // One entry for each kind of item in the data sheet, 1000 of each, so that Thing finds
        // whatever template an errand names.
        Me.ItemBackpack = [.. CoreObjectProxyManager.Instance.getStaticCoreObjects<Item>().Select(item => New<ItemEntity>(thing => (thing.Template, thing.Count) = (item.SerialNumber, 1000)))];
        // The new chests take the first slots and the others stay as they were: with 1, slot 0 is
        // replaced and the list keeps its length. The number must not exceed the slots that the
        // player has.
        Me.ChestList = [.. Enumerable.Range(0, chests).Select(_ => New<ChestEntity>(static chest => chest.Template = TinBox)), .. Me.ChestList![chests..]];
        // These cards exist already, so they are changed in place and keep their numbers; only the
        // items and chests are new records.
        foreach (var card in Me.CardBackpack!.Select(id => CardEntity.Resolve(id.ID)!))
        {
            card.Count = 1000;
            outfit.Add(card);
        }
        // The first task, because the errands about tasks pick that one.
        var task = AchievementEntity.Resolve(Me.Achievements![0].ID)!;
        task.HasReward = true;
        outfit.Add(task);
        // He has won his last match.
        var victory = CoreObjectProxyManager.Instance.createProxy("Bonus");
        victory.ID = new("Bonus", Me.ID.ID);
        victory.setAttribute("Match", 1);
        outfit.Add(victory);
        return outfit;

        // Makes a record of the category that its type names, gives it the next number down, lets
        // the caller fill it, and puts it into the outfit. The returned ID is what the account's
        // lists hold, so record and reference are always stored together.
        CoreID New<T>(Action<T> fill) where T : CoreObjectProxy, IRecord
        {
            var record = (T)CoreObjectProxyManager.Instance.createProxy(T.Category);
            record.ID = new(T.Category, --lastNumber);
            fill(record);
            outfit.Add(record);
            return record.ID;
        }
    }

    /// <summary>The weekend is over, and its player has won the guild the first level of its chest.</summary>
    public static void FillChest(RunningServer server) => server.Kill(file =>
    {
        (Mine.ChestConfig, Mine.ChestRecord) = ([new(GuildChest.Category, Weekend)], $$"""{"{{Me.ID.ID}}":[12,1]}""");
        // A guild is stored under its own number, not under that of a player as in Equip.
        using var storage = new Quorvex.Server.Storage(file);
        storage.Put(Mine.ID.ID, Mine.ID, storage.Pack(Mine));
    });

    /// <summary>
    /// Nothing has to be chosen here, so the place is ignored and each sending is the same call.
    /// </summary>
    private static Errand With(string name, Func<NetAsyncOperation> ask) => new(name, _ => ask);

    /// <param name="what">Chosen once, before the first sending.</param>
    private static Errand With<T>(string name, Func<Place, T> what, Func<T, NetAsyncOperation> ask) => new(name, place =>
    {
        // Runs when Begin is called, and the returned function only repeats the request. If the
        // choice were made at each sending, a repeat could mean something else: once the first
        // chest is opened, slot 0 may hold another ID. Choices that act, such as founding the
        // mate's guild, would also happen twice.
        var chosen = what(place);
        return () => ask(chosen);
    });

    /// <summary>
    /// Needs a player who is in a guild; without one the index fails.
    /// </summary>
    private static Guild Mine => Guild.Resolve(Me.BelongGuild![0].ID)!;
    /// <summary>
    /// Goes from the player's own copy to the card it is a copy of, which holds the rarity, the
    /// ability and the common number.
    /// </summary>
    private static Card Kind(CoreID card) => Card.Resolve(CardEntity.Resolve(card.ID)!.Template)!;
    private static IEnumerable<int> Deck(int index) => CardDeck.Resolve(Me.DeckList![index].ID)!.CardList!.Select(card => Kind(card).SerialNumber);
    /// <summary>
    /// Finds the player's own entry for a kind of item, and fails if he has none.
    /// </summary>
    private static CoreID Thing(int template) => Me.ItemBackpack!.First(item => ItemEntity.Resolve(item.ID)!.Template == template);
    private static CoreID[] Articles(EShopType type) => CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopConfig>().First(row => row.Type == type).ShopItemID!;

    /// <summary>Where the errands are done, and who else is there.</summary>
    internal sealed class Place(RunningServer server, int battle) : IDisposable
    {
        /// <summary>The player has brought them, and they have gone again.</summary>
        private readonly Queue<int> friends = new([Bring(server), Bring(server)]);

        /// <summary>
        /// Made after the friends, since fields are set in the order they are written. Place owns
        /// him, and Dispose lets him go.
        /// </summary>
        public GuildMate Mate { get; } = new(server);

        /// <summary>A match of the player.</summary>
        public int Battle => battle;

        /// <summary>A common card that both have, by the number of each.</summary>
        public int Card => Shared.SerialNumber;
        /// <summary>
        /// The same kind of card as in Card, but under the number of the mate's own copy. Requests
        /// sent by the mate need this one.
        /// </summary>
        public int CardOfMate => Mate.CopyOf(Shared.Template);

        /// <summary>The mate asks for something, whether or not he gets it.</summary>
        public int Asks(Action<NetworkDefinition> request)
        {
            // The error code is dropped on purpose: a request to join that waits for the leader's
            // consent is not answered with plain success. The returned number is what the errand
            // needs next, so asking and choosing fit into one expression.
            Mate.Ask(request);
            return Mate.ID;
        }

        /// <summary>The mate passes on what he has got.</summary>
        public bool IsGivenBack()
        {
            // The mate takes what he was given before he gives one back. Both must succeed, or the
            // errand that receives a card would have nothing to receive. The player must have
            // asked for a card and given one by then, which the order of the list provides.
            Assert.Equal(ErrorCode.SUCCEED, Mate.Ask(static net => Up.NetGuildDonateReceive.Send(net)));
            Assert.Equal(ErrorCode.SUCCEED, Mate.Ask(net => Up.NetGuildDonate.Send(net, Me.ID.ID, CardOfMate, 1)));
            return true;
        }

        public int FoundGuild()
        {
            // Open to everybody, so that the player's request to join needs no consent. The mate
            // must be without a guild, which is why he is removed from the player's some errands
            // earlier.
            Mate.Ask(net => Up.NetGuildCreate.Send(net, 0, $"Candles {Mate.ID}", "GF_1", "GB_1", "", EGuildAllowWay.AutoAllow, 0, Everywhere));
            return Mate.Guild!.ID.ID;
        }

        public bool FillChest()
        {
            // A record that has something in it stays as it is, and the server is spared a death.
            if (Mine.ChestRecord.Length == 0) Errand.FillChest(server);
            return true;
        }

        public bool Pass(TimeSpan time)
        {
            // The clock only moves forward and is not put back, so everything after this happens
            // in the later time.
            server.Time.Offset += time;
            return true;
        }

        /// <summary>One of them stays away for good.</summary>
        public int LoseFriend()
        {
            // Waits one day longer than the configured limit before the friend may be given up.
            // Two friends were brought, so a third call would find the queue empty and throw.
            Pass(TimeSpan.FromDays(KSGameConfigDataCenter.GConfig.FriendDelDays + 1));
            return friends.Dequeue();
        }

        public void Dispose() => Mate.Dispose();

        private static int Bring(RunningServer server)
        {
            // Each friend names the player as the one who invited him and then leaves at once;
            // only his number is kept. The player's account is read here, while the Place is being
            // made.
            using var friend = new Rival(server);
            Up.NetRecommendSet.Send(friend.Net, Me.ID.ID, "");
            friend.Catch();
            return friend.Account;
        }

        /// <summary>
        /// Searched anew at each reading: the first card of rarity 1 in the player's backpack that
        /// the mate holds too. The type needs its namespace here, because Card alone is the number
        /// above.
        /// </summary>
        private CardEntity Shared => Me.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!).First(card => AutoGen.Card.Resolve(card.Template)!.Rarity == 1 && Mate.Holds(card.Template));
    }
}
