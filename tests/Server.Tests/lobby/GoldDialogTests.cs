namespace Server.Tests;

public sealed class GoldDialogTests(RunningServer server)
{
    /// <summary>Just above a thousand the better rate begins.</summary>
    [Theory]
    [InlineData(1000)]
    [InlineData(1001)]
    public void The_missing_gold_costs_what_the_dialog_says(int missing)
    {
        using var gamer = new Gamer(server);
        var account = gamer.Client.Account;
        var (price, diamonds) = (account.Gold + missing, account.Diamond);
        var dialog = UIWindowManager.LoadWindow<UIShopDialogGold>()!;
        dialog.Assign(price);
        var cost = dialog.Price;
        dialog.OnGUIClickBuy();
        dialog.OnGUIClickBuy();
        gamer.Client.Hurry(() => !dialog.isDisplayed);
        Assert.Equal((price, diamonds - cost), (account.Gold, account.Diamond));
    }
}
