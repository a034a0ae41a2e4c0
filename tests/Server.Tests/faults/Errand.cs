using System.Text.Json;
using AutoGen;

namespace Server.Tests;

/// <summary>Something that a player does in the lobby and that changes his account.</summary>
/// <param name="Ask">Gets the number of the chest in the first slot.</param>
internal sealed record Errand(string Name, Func<int, NetAsyncOperation> Ask)
{
    private const int Plenty = 1_000_000, Shavings = 140100101, Peg = 140100102, TinBox = 520002000;

    /// <summary>Nobody else's records have these numbers.</summary>
    private static int lastNumber = -1_000_000;

    public static readonly Errand[] All =
    [
        // The answers to these two do not tell what has changed; the next one does.
        new("choose a deck", _ =>
        {
            QXClient.CommitDeck(new() { DeckIndex = 1, DeckList = [new() { DeckIndex = 0, CardList = [.. Deck(0).OrderDescending()] }] });
            return QXClient.GetPlayerUpdateInfo();
        }),
        new("take a name", _ =>
        {
            Up.SetPlayerName.Send(CNetworkManager.Instance.Net, "Rook");
            return QXClient.GetPlayerUpdateInfo();
        }),
        new("improve a card", _ => QXClient.CardEvolution(Me.CardBackpack![0].ID)),
        new("wake a card", _ => QXClient.ActivateSpecialAbility(Me.CardBackpack!.First(card => Kind(card).SpecialAbilityID != 0).ID)),
        new("make a thing", _ => QXClient.Synthesis(new() { EntityIDs = [Thing(Shavings), Thing(Peg)], Operators = [new() { IndexOfTarget = 1, NumTarget = 2 }] })),
        new("sell things", _ => QXClient.Sale(new() { [Thing(Peg)] = 3 })),
        new("open the free chest", _ => QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen)),
        new("wait for a chest", chest => QXClient.UnlockChest(chest, EChestUnlockMode.StartCountdown)),
        new("buy it open", chest => QXClient.UnlockChest(chest, EChestUnlockMode.PayToOpen)),
        new("open the crown chest", _ => QXClient.UnlockChest(0, EChestUnlockMode.DailyCrownOpen)),
        new("take a newcomer's gift", _ => QXClient.LoginRewardSync(true)),
        new("take the gift of the day", _ => QXClient.LoginRewardSync(false)),
        new("buy a card", _ => QXClient.BuyShopItem(EShopType.Card, JsonSerializer.Deserialize<Dictionary<int, int>>(Me.ShopCards)!.Keys.First(), 1)),
        new("buy a chest", _ => QXClient.BuyShopItem(EShopType.Chest, Articles(EShopType.Chest)[0].ID, 1)),
        new("buy gold", _ => QXClient.ShopBuyResource(500)),
        new("open the streak's chest", _ => QXClient.OpenStreakWinChest()),
        new("take a season's reward", _ => QXClient.SeasonReward(ESeasonRewardType.Fixed, 0)),
        new("choose another", _ => QXClient.SeasonReward(ESeasonRewardType.Choose, 1)),
        new("turn the wheel", _ => QXClient.FortuneWheelExec(EFortuneWheelType.Multiple)),
        new("collect a mail", _ => QXClient.MailReceive(((ulong)Me.CreateDate * 1_000_000) + 2)),
        new("redeem a code", _ => QXClient.RedeemCode("SAWDUST")),
        new("take a task's reward", _ => QXClient.AchievementReceiveReward(Me.Achievements![0].ID)),
        new("receive a friend's tickets", _ => QXClient.RecommendReceive(0)),
        new("count everything", _ => QXClient.GetPlayerUpdateInfo()),
    ];

    private static Account Me => QXClient.Account!;

    /// <summary>A new player who has all that he needs, and comes back with the device of this name.</summary>
    public static string Equip(RunningServer server, Action<Account> change, int chests = 1)
    {
        using var client = Client.InLobby(server);
        var records = Outfit(chests);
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
        var streak = KSGameConfigDataCenter.GConfig.StreakWinChestStart;
        CoreID tin = new(ChestConfig.Category, TinBox);
        List<CoreObjectProxy> outfit = [Me];
        (Me.Gold, Me.Diamond, Me.Tickets, Me.ChestDailyCrownCount, Me.StreakChest) = (Plenty, Plenty, Plenty, 100, streak);
        (Me.SeasonReward, Me.SeasonChooseReward) = ([tin], [tin, tin, tin]);
        Me.ItemBackpack = [.. CoreObjectProxyManager.Instance.getStaticCoreObjects<Item>().Select(item => New<ItemEntity>(thing => (thing.Template, thing.Count) = (item.SerialNumber, 1000)))];
        Me.ChestList = [.. Enumerable.Range(0, chests).Select(_ => New<ChestEntity>(static chest => chest.Template = TinBox)), .. Me.ChestList![chests..]];
        foreach (var card in Me.CardBackpack!.Select(id => CardEntity.Resolve(id.ID)!))
        {
            card.Count = 1000;
            outfit.Add(card);
        }
        var task = AchievementEntity.Resolve(Me.Achievements![0].ID)!;
        task.HasReward = true;
        outfit.Add(task);
        return outfit;

        CoreID New<T>(Action<T> fill) where T : CoreObjectProxy, IRecord
        {
            var record = (T)CoreObjectProxyManager.Instance.createProxy(T.Category);
            record.ID = new(T.Category, --lastNumber);
            fill(record);
            outfit.Add(record);
            return record.ID;
        }
    }

    private static Card Kind(CoreID card) => Card.Resolve(CardEntity.Resolve(card.ID)!.Template)!;
    private static IEnumerable<int> Deck(int index) => CardDeck.Resolve(Me.DeckList![index].ID)!.CardList!.Select(card => Kind(card).SerialNumber);
    private static CoreID Thing(int template) => Me.ItemBackpack!.First(item => ItemEntity.Resolve(item.ID)!.Template == template);
    private static CoreID[] Articles(EShopType type) => CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopConfig>().First(row => row.Type == type).ShopItemID!;
}
