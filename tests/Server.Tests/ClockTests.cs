using Quorvex.Server;

namespace Server.Tests;

public sealed class ClockTests(RunningServer server)
{
    [Fact]
    public void After_a_clock_that_was_ahead_nobody_waits_longer_than_ever()
    {
        using var client = Client.InLobby(server);
        server.Time.Offset = TimeSpan.FromDays(365);
        while (client.Wait(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen)) == ErrorCode.SUCCEED) { }
        server.Time.Offset = TimeSpan.Zero;
        client.Succeed(QXClient.GetChestInfo());
        server.Time.Offset = TimeSpan.FromDays(1);
        client.Succeed(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen));
        server.Time.Offset = TimeSpan.Zero;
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
