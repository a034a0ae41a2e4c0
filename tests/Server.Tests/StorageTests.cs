using AutoGen;
using Core.Tests;
using Microsoft.Data.Sqlite;
using Quorvex.Server;
using World = Quorvex.Server.World;

namespace Server.Tests;

public sealed class StorageTests(RunningServer server)
{
    private const int Accounts = 300, Page = 4096;

    /// <summary>Whatever happens to the file: what lay elsewhere is there as it was, and the rest as it was in the copy.</summary>
    [Theory]
    [InlineData("bit")]
    [InlineData("page")]
    [InlineData("cut")]
    public void A_damaged_file_costs_at_most_a_day(string damage)
    {
        using var store = new ClientStore(SmallSheet.Records);
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(server.Folder, damage)).FullName, "accounts.db");
        var copies = new Copies(file);
        var rounds = Setting.Of("DAMAGES", 12);
        Write(day: 1);
        copies.Make();
        Write(day: 2);
        var sound = File.ReadAllBytes(file);
        var random = new Random(Setting.Of("SEED", 7));
        for (var round = 0; round < rounds; round++)
        {
            var (bytes, place) = (sound.ToArray(), round == 0 ? 0 : random.Next(sound.Length));
            if (damage == "bit") bytes[place] ^= (byte)(1 << random.Next(8));
            else if (damage == "page") random.NextBytes(bytes.AsSpan(place / Page * Page, Page));
            else Array.Resize(ref bytes, place);
            File.WriteAllBytes(file, bytes);

            using var storage = Rescue.Open(file, copies);
            var days = storage.Records().GroupBy(record => record.Account).ToDictionary(
                account => account.Key, account => account.SelectMany(record => record.Fields).Select(field => field.Value.ToInt32()).ToList());
            Assert.Equal(Accounts, days.Count);
            Assert.All(days.Values, fields => Assert.True(fields is [1 or 2, 1 or 2, 1 or 2]));
            // The first page and the inner ones of a tree lead to all others.
            var isInner = place < Page || sound[place / Page * Page] is 2 or 5;
            if (damage != "cut" && !isInner) Assert.True(days.Values.Count(fields => fields.Contains(1)) <= Page / 30, $"{damage} at {place}");
            Assert.Equal(Accounts, storage.Names().Count());
        }

        void Write(int day)
        {
            using var storage = new Storage(file);
            for (var account = -1; account >= -Accounts; account--)
            {
                foreach (var category in (string[])[Account.Category, CardEntity.Category, ChestEntity.Category])
                {
                    var record = CoreObjectProxyManager.Instance.createProxy(category);
                    record.setAttribute("Day", day);
                    storage.Put(account, new(category, account), storage.Pack(record));
                }
                storage.Put(new Name(Names.Device, $"device {account}", account));
            }
        }
    }

    [Fact]
    public void Only_the_last_three_copies_stay_and_a_new_program_makes_one()
    {
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(server.Folder, "copies")).FullName, "accounts.db");
        var copies = new Copies(file);
        for (var day = 1; day <= 5; day++)
            File.WriteAllText($"{file}.copy-2020010{day}-000000", "");
        using (Rescue.Open(file, copies)) { }
        Assert.Equal(5, Copied());
        using (var other = Storage.Open(file))
        using (var query = new SqliteCommand("PRAGMA application_id=5", other))
            query.ExecuteNonQuery();
        using (Rescue.Open(file, copies)) { }
        Assert.Equal(3, Copied());
        var newest = copies.Newest;
        Assert.DoesNotContain("copy-2020", newest, StringComparison.Ordinal);
        using (Rescue.Open(file, copies)) { }
        Assert.Equal(newest, copies.Newest);

        int Copied() => Directory.GetFiles(Path.GetDirectoryName(file)!, "*.copy-*").Length;
    }

    [Fact]
    public void A_match_hears_that_nobody_could_judge_it()
    {
        using var store = new ClientStore(SmallSheet.Records);
        using var storage = new Storage(Path.Combine(server.Folder, "judge.db"));
        var (inbox, arrived, failures) = (new Inbox(), new List<Action>(), 0);
        var host = new World(storage, inbox, seed: 1).Matches;
        host.InBackground<int>(static () => throw new InvalidOperationException("the replay"), static _ => { }, () => failures++);
        host.InBackground(static () => 1, static _ => throw new InvalidOperationException("the pay"), () => failures++);
        while (arrived.Count < 2)
            inbox.Take(arrived, Client.Patience);
        arrived.ForEach(static work => work());
        Assert.Equal(2, failures);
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
