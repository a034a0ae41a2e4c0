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
}
