namespace Server.Tests;

public sealed class ChestSlotTests(RunningServer server)
{
    [Fact]
    public void A_developer_puts_a_chest_of_his_choice_into_the_slots()
    {
        using var gamer = new Gamer(server);
        gamer.Client.Until(() => UILobby.Instance?.ChestWindow is not null);
        KSChestTools.Gain(3);
        gamer.Rest();
        Assert.Equal([3], UILobby.Instance!.ChestWindow!.Chests.Select(item => item.Data?.Type).OfType<int>());
    }

    /// <summary>A subscriber opens it from the window that tells of it.</summary>
    [Fact]
    public void What_is_offered_for_a_chest_goes_with_it()
    {
        using var gamer = new Gamer(server, device: Errand.Equip(server, static account =>
        {
            Quorvex.Server.Subscriptions.Extend(account, 30, (int)Lookups.UnixNow);
            (account.SeasonReward, account.SeasonChooseReward, account.StreakChest) = ([], [], 0);
        }));
        gamer.TakeGifts();
        var chests = UILobby.Instance!.ChestWindow!;
        gamer.Client.Succeed(QXClient.UnlockChest(chests.Chests[0].ID.ID, EChestUnlockMode.StartCountdown));
        gamer.Rest();
        chests.InfoWindow!.Show(chests.Chests[0]);
        for (var hour = 0; hour < 3 && UIWindowManager.TopWindow is UIChestUnlockWindow window; hour++)
        {
            window.OnGUISubscriptionSpeedUp();
            gamer.Client.Until(static () => UILobby.Instance is { IsWorking: false, IsAsking: false });
            gamer.Rest();
        }
        Assert.IsType<UIOpenChest>(UIWindowManager.TopWindow).Close();
        gamer.Rest();
        Assert.Null(UIWindowManager.TopWindow);
    }
}
