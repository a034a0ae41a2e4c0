using AutoGen;

namespace Server.Tests;

public sealed class ShopButtonTests(RunningServer server) : ButtonTests(server)
{
    [Fact]
    public void Every_button_about_chests_and_the_shop_does_something_once()
    {
        using var gamer = Rich();
        Walk(gamer, walk =>
        {
            walk.TryWindow("a locked chest", static lobby => lobby.ChestWindow!.InfoWindow!.Show(lobby.ChestWindow.Chests[0]));
            foreach (var stall in (EShopType[])[EShopType.Card, EShopType.Material, EShopType.Chest, EShopType.Zodiac, EShopType.Resource])
                walk.TryWindow($"{stall}", _ => Gamer.AskToBuy(stall));
            walk.TryWindow("missing gold", static lobby => lobby.ShowBuyGoldWindow(QXClient.Account!.Gold + 500));
            walk.TryWindow("the wheel", static lobby => lobby.ShowWheel());
            walk.TryWindow("its prizes", static lobby => lobby.ShowRecommendRewardDetail());
            walk.TryWindow("the subscription", static lobby => lobby.ShowSubscriptionStatusWindow());
            walk.TryWindow("its terms", static lobby => lobby.ShowRenewalDescWindow());
        });
    }
}
