using AutoGen;

namespace Server.Tests;

/// <summary>
/// At midnight a season, its star sign and the day's goods go. Whoever still has a question open is not sold what has come in their
/// place; gold that comes in meanwhile disturbs nobody.
/// </summary>
public sealed class ChangingShelfTests(RunningServer server) : IDisposable
{
    private readonly TimeSpan today = server.Time.Offset;

    public void Dispose() => server.Time.Offset = today;

    [Fact]
    public void What_was_asked_about_is_bought_or_nothing()
    {
        DateTime end = default;
        var device = Errand.Equip(server, account =>
        {
            account.Trophy = account.HighestTrophy = account.CurrentSeasonHighestTrophy = 3500;
            (account.SeasonReward, account.SeasonChooseReward, account.StreakChest) = ([], [], 0);
            end = KSZodiacActivityDataCenter.GetZodiacData().EndDate;
        });
        var evening = server.Now = end.AddHours(-1);
        using var gamer = new Gamer(server, device: device);
        UILobby.Instance!.GotoPage(UIShop.Instance!);
        var sold = new List<string>();
        UILobby.Instance.OnNetBuyShopItem.Add(bought => sold.Add($"{bought.shopType} {bought.id}"));
        var asked = new HashSet<EShopType>();
        for (var place = 0; ToAsk().ElementAtOrDefault(place) is { } article; place++)
        {
            asked.Add(article.Shop);
            var confirm = gamer.Open<UIShopConfirm>(() => UIShop.Instance!.Ask(article));
            QXClient.Account!.Gold++;
            UILobby.Instance.RefreshUserInfo();
            gamer.Rest();
            Assert.True(confirm.isShown, $"{article.Shop} {article.Name} was closed by gold");

            var pay = ((UiNode)Scene.Find("Pay")!).WorldRect.Center;
            server.Now = evening.AddDays(place).AddHours(2);
            gamer.Client.Engine.Tap(pay);
            gamer.Rest();
            Assert.True(sold.Count == 0 && !confirm.isShown, $"{article.Shop} {article.Name}: sold {string.Join(", ", sold)}");
            gamer.Client.Until(static () => UILobby.Instance is { IsWorking: false, IsAsking: false });
        }
        Assert.True(asked.Count > 10, string.Join(", ", asked));
    }

    /// <summary>What is free is given at once.</summary>
    private static IEnumerable<ShopArticle> ToAsk() => Gamer.Articles.Where(static article => article.InStock > 0 && article.CostType != EShopCostType.Free);
}
