using Core.Tests;
using Quorvex.Server;
using World = Quorvex.Server.World;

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

    [Fact]
    public void A_changed_field_is_on_the_disk_after_a_kill()
    {
        using var store = new ClientStore(SmallSheet.Records);
        var file = Path.Combine(server.Folder, "changed.db");
        using var killed = new Storage(file);
        var world = new World(killed, new(), seed: 1);
        Player player = null!;
        world.Do(() => player = world.NewPlayer());
        killed.Commit();
        world.Do(() => player.Account.Gold = 7);
        killed.Commit();
        using var next = new Storage(file);
        var fields = next.Records().Single(record => record.ID == player.Account.ID).Fields;
        Assert.Equal(7, fields.Find(field => field.Key == "Gold").Value.ToInt32());
    }
}
