using System.Globalization;
using System.Text.RegularExpressions;
using AutoGen;
using Storage = Quorvex.Server.Storage;

namespace Server.Tests;

/// <summary>Each button of the windows around chests and shop, tapped twice as impatient people do.</summary>
public sealed partial class ShopButtonTests(RunningServer server)
{
    [Fact]
    public void Each_button_does_something_once_and_Escape_leads_back()
    {
        var device = Equip();
        using (var gamer = new Gamer(server, device: device))
        using (var complaints = new Complaints(LogLevel.Error))
        {
            gamer.TakeGifts();
            var slot = UILobby.Instance!.ChestWindow!.Chests[0];
            foreach (var (name, open) in new (string, Action)[]
            {
                ("a locked chest", () => UILobby.Instance.ChestWindow.InfoWindow!.Show(slot)),
                ("a card", () => Ask(EShopType.Card)),
                ("a material", () => Ask(EShopType.Material)),
                ("a chest in the shop", () => Ask(EShopType.Chest)),
                ("star shards", () => Ask(EShopType.Zodiac)),
                ("gold", () => Ask(EShopType.Resource)),
                ("missing gold", () => UILobby.Instance.ShowBuyGoldWindow(QXClient.Account!.Gold + 500, null)),
                ("the wheel", UILobby.Instance.ShowWheel),
                ("its prizes", UILobby.Instance.ShowRecommendRewardDetail),
                ("the subscription", UILobby.Instance.ShowSubscriptionStatusWindow),
                ("its terms", UILobby.Instance.ShowRenewalDescWindow),
            })
                for (var number = 0; TapTwice(gamer, name, open, number); number++)
                    Assert.True(complaints.First is null, $"{name}, {number}: {complaints.First}");
        }
    }

    /// <returns>False when the window has no such button.</returns>
    private static bool TapTwice(Gamer gamer, string name, Action open, int number)
    {
        gamer.Client.Until(() =>
        {
            if (UIWindowManager.Count == 0) open();
            return UIWindowManager.TopWindow is { isShown: true, isAnimating: false };
        });
        gamer.Rest();
        Button[] buttons = [.. UIWindowManager.TopWindow!.Node.GetAllBelow<Button>().Where(static button => button.IsUsable && Engine.IsInReach((UiNode)button.Node))];
        if (number < buttons.Length)
        {
            var (node, price, money, before) = ((UiNode)buttons[number].Node, PriceOf(buttons[number].Node), Money, Seen);
            var place = node.WorldRect.Center;
            gamer.Client.Engine.Tap(place);
            gamer.Client.Engine.Tap(place);
            var isSeen = false;
            gamer.Client.Hurry(() => (isSeen |= Seen != before) && UILobby.Instance!.DoWork(Array.Empty<object>().GetEnumerator()) || UIMessage.Instance is { isShown: true });
            Assert.True(money.Gold - Money.Gold <= price && money.Diamonds - Money.Diamonds <= price && money.Tickets - Money.Tickets <= price, $"{name}, {node.Name}: {money} became {Money} for {price}");
        }
        for (var presses = 0; UIWindowManager.Count > 0 || UIMessage.Instance is { isShown: true } || UILobby.Instance!.IsRevealing; presses++)
        {
            Assert.True(presses < 30, $"{name}, {number}: {UIWindowManager.TopWindow?.Node.Name} stays");
            gamer.Client.Engine.Key(Key.Back);
            gamer.Rest();
        }
        return number < buttons.Length;
    }

    private static void Ask(EShopType stall) => UIShop.Instance!.Ask(
        Scene.Find("SHOP_WINDOW")!.GetAllBelow<UIShopItem>().Select(static item => item.Article!).First(article => article.Shop == stall && article.InStock > 0));

    private static (int Gold, int Diamonds, int Tickets) Money => (QXClient.Account!.Gold, QXClient.Account.Diamond, QXClient.Account.Tickets);

    /// <summary>All that can be read, and which picture each thing has.</summary>
    private static string Seen => string.Join('\n', QXModuleManager.Instance!.Node.GetAllBelow<Label>().Select(static label => label.Text)
        .Prepend($"{UIWindowManager.TopWindow?.Node.Name} {UIWindowManager.TopWindow?.isShown} {UIMessage.Instance?.isShown} {Money}"));

    private static int PriceOf(Node button) => button.GetAllBelow<Label>().Select(static label => Price.Match(label.Text)).FirstOrDefault(static match => match.Success) is { } price
        ? int.Parse(price.Groups[1].Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture) : 0;

    [GeneratedRegex(@"([\d,]+)(</color>)? <sprite")]
    private static partial Regex Price { get; }

    private string Equip()
    {
        using var client = Client.InLobby(server);
        var records = Errand.Outfit();
        (client.Account.SeasonReward, client.Account.SeasonChooseReward, client.Account.StreakChest) = ([], [], 0);
        server.Kill(file =>
        {
            using var storage = new Storage(file);
            foreach (var record in records)
                storage.Put(client.Account.ID.ID, record.ID, storage.Pack(record));
        });
        return client.Device;
    }
}
