using AutoGen;

namespace Server.Tests;

/// <summary>The connection breaks around a request. The client logs in again and repeats it, as the lobby does.</summary>
public sealed class CutTests(RunningServer server)
{
    private const int FreeChest = 224, OpenedChest = 228;

    [Theory]
    [InlineData(Wire.Kind.Before, FreeChest)]
    [InlineData(Wire.Kind.Inside, FreeChest)]
    [InlineData(Wire.Kind.After, FreeChest)]
    [InlineData(Wire.Kind.Before, OpenedChest)]
    [InlineData(Wire.Kind.Inside, OpenedChest)]
    [InlineData(Wire.Kind.Late, OpenedChest)]
    public void A_chest_opens_once(Wire.Kind fault, int operation)
    {
        using var wire = new Wire(server.LobbyPort);
        using var client = new Client(server) { LobbyPort = wire.Port };
        client.LogIn();
        var (gold, diamonds) = (client.Account.Gold, client.Account.Diamond);

        wire.Break(fault, operation);
        var request = Open();
        if (fault == Wire.Kind.Late)
        {
            client.Until(() => wire.IsHolding);
            client.Skip(11);
        }
        Assert.NotEqual(ErrorCode.SUCCEED, client.Wait(request));
        Assert.True(request.isLostConnection);
        client.LogInAgain();
        Assert.Equal(ErrorCode.ERROR_DATA_NOT_FOUND, client.Wait(QXClient.MatchResume(0, default)));
        client.Succeed(Open());

        Assert.Equal((gold + QXClient.ChestResult.Resource, diamonds + QXClient.ChestResult.Stone), (client.Account.Gold, client.Account.Diamond));
        Assert.All(QXClient.ChestResult.CardInfo, card => Assert.True(CardEntity.Resolve(card[1])!.Count >= card[0]));
        var mirror = client.Dump();
        client.Succeed(QXClient.GetPlayerUpdateInfo());
        Assert.Equal(client.Dump(), mirror);
        // This one is meant, and no repetition.
        Assert.Equal(ErrorCode.ERROR_DAILY_COOLDOWN_GOING, client.Wait(Open()));
    }

    private static NetAsyncOperation Open() => QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen);
}
