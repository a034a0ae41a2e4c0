using Quorvex.Server;

namespace Server.Tests;

public sealed class StorageTests(RunningServer server)
{
    [Theory]
    [InlineData(0)]
    [InlineData(4096)]
    public void Damaged_accounts_are_set_aside_and_the_server_can_start(int place)
    {
        var file = Path.Combine(server.Folder, $"accounts{place}.db");
        using (new Storage(file)) { }
        using (var stream = File.OpenWrite(file))
        {
            stream.Position = place;
            stream.Write(Enumerable.Repeat((byte)0xA5, 3000).ToArray());
        }
        using var storage = new Storage(file);
        Assert.Empty(storage.Records());
        Assert.True(File.Exists(file + ".damaged"));
    }
}
