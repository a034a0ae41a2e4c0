using AutoGen;

namespace Server.Tests;

public sealed class DayOfPlayTests(RunningServer server)
{
    /// <summary>The client shows the price, the server takes it, and both have the same account afterwards.</summary>
    [Fact]
    public void A_new_player_gets_gifts_and_chests_and_goes_shopping()
    {
        using var client = Client.InLobby(server);
        var account = client.Account;
        client.Succeed(QXClient.GetShops(EShopType.All));
        Assert.Equal(
            [EShopType.Card, EShopType.Material, EShopType.ChestOffer, EShopType.OneGrid, EShopType.TwoGrid, EShopType.ThreeGrid],
            QXClient.Shops.Select(stall => stall.Type).Where(type => type < EShopType.Subscription));

        client.Succeed(QXClient.LoginRewardSync(true));
        Assert.Equal(ErrorCode.ERROR_ALREADY_GOT_LOGINREWARD, client.Wait(QXClient.LoginRewardSync(true)));

        var offer = QXClient.Shops.Find(stall => stall.Type == EShopType.Card)!.Items.MinBy(item => Card.Resolve(item!.ID)!.Rarity)!;
        var (gold, held) = (account.Gold, Held(offer.ID));
        client.Succeed(QXClient.BuyShopItem(EShopType.Card, offer.ID, 3));
        Assert.Equal(gold - KSShopConfigDataCenter.GetCardCost(offer.ID, 0, 3), account.Gold);
        Assert.Equal(held + 3, Held(offer.ID));

        client.Succeed(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen));
        Assert.Equal(KSChestConfigDataCenter.GetArenaChestConfig(0)!.SerialNumber, QXClient.ChestResult.ChestID);
        Assert.All(QXClient.ChestResult.CardInfo, card => Assert.Contains(new CoreID(CardEntity.Category, card[1]), account.CardBackpack!));
        Assert.Equal(ErrorCode.ERROR_DAILY_COOLDOWN_GOING, client.Wait(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen)));

        server.Time.Offset += TimeSpan.FromDays(1);
        client.Succeed(QXClient.LoginRewardSync(true));
        Assert.NotEqual(0, QXClient.ChestResult.Resource);
        client.Succeed(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen));

        var mirror = All();
        client.Succeed(QXClient.GetPlayerUpdateInfo());
        Assert.Equal(All(), mirror);

        int Held(int card) => account.CardBackpack!.Select(id => CardEntity.Resolve(id.ID)!).FirstOrDefault(entity => entity.Template == card)?.Count ?? 0;

        string All() => string.Join('\n', new[] { account.ID }.Concat(account.CardBackpack!).Concat(account.ItemBackpack!)
            .Select(id => CoreObjectProxyManager.Instance.getCoreObject(id)));
    }
}
