using Quorvex.Server;

namespace Server.Tests;

/// <summary>A server whose clock goes wrong, and whose disk is full.</summary>
public sealed class MachineTests(RunningServer server)
{
    [Fact]
    public void After_a_clock_that_was_ahead_nobody_waits_longer_than_ever()
    {
        using var client = Client.InLobby(server);
        var now = server.Time.Offset;
        server.Time.Offset = now + TimeSpan.FromDays(365);
        while (client.Wait(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen)) == ErrorCode.SUCCEED) { }
        server.Time.Offset = now;
        client.Succeed(QXClient.GetChestInfo());
        server.Time.Offset = now + TimeSpan.FromDays(1);
        client.Succeed(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen));
        server.Time.Offset = now;
    }

    [Fact]
    public async Task While_the_disk_is_full_players_read_that_the_server_will_be_back()
    {
        using var client = new Client(server);
        var (hasRoom, told) = (false, new TaskCompletionSource<Ports>());
        var waiting = Task.Run(() => FullDisk.Wait(() => Volatile.Read(ref hasRoom), new Ports(0, 0, 0, 0), told.SetResult, default), TestContext.Current.CancellationToken);
        var ports = await told.Task;
        client.Succeed(QXClient.Reconnect("127.0.0.1", ports.Login, ConnectionStatus.LOGIN));
        Assert.Equal(ErrorCode.ERROR_SERVER_MAINTENANCE, client.Wait(QXClient.GetRCode()));
        Assert.Equal(ErrorCode.ERROR_SERVER_MAINTENANCE, client.Wait(QXClient.GetSocialInfo(SocialIDType.GooglePlayService, "somebody")));
        Assert.Equal("", QXClient.GetServerOnlineTimeString());
        Volatile.Write(ref hasRoom, true);
        Assert.Equal(ports, await waiting);
        client.Until(static () => !CNetworkManager.isConnected);
    }

    [Fact]
    public void The_log_begins_anew_before_it_fills_the_disk()
    {
        var path = Path.Combine(server.Folder, "full.log");
        using var log = new LogFile(path, longest: 1000);
        for (var line = 0; line < 100; line++)
            log.Write(LogLevel.Log, "a line that somebody has written", "");
        Assert.All([path, path + ".old"], file => Assert.InRange(new FileInfo(file).Length, 1, 1100));
    }
}
