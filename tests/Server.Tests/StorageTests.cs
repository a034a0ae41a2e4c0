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

    /// <summary>Between two moves there is no file under its own name, only what the last server has saved, and the log of the damaged one.</summary>
    [Fact]
    public void A_server_that_dies_while_it_saves_the_accounts_loses_none()
    {
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(server.Folder, "moves")).FullName, "accounts.db");
        using (var storage = new Storage(file + ".rebuilt"))
            storage.Put(new Name(Names.Device, "saved", -7));
        using (var damaged = new Storage(file))
        {
            damaged.Put(new Name(Names.Device, "damaged", -8));
            damaged.Commit();
            File.Copy(file + "-wal", file + ".log");
        }
        File.Delete(file);
        File.Move(file + ".log", file + "-wal");
        using var next = Rescue.Open(file, new(file));
        Assert.Equal(["saved"], next.Names().Select(static name => name.Value));
    }

    /// <summary>Also where the damage makes a number longer, so that it takes the sum for a part of itself.</summary>
    [Fact]
    public void No_flipped_bit_of_a_record_passes_as_sound()
    {
        using var store = new ClientStore(SmallSheet.Records);
        using var storage = new Storage(Path.Combine(server.Folder, "bits.db"));
        var account = CoreObjectProxyManager.Instance.createProxy(Account.Category);
        account.setAttribute("Gold", 7);
        var sound = StoredRecord.Seal(-7, new(Account.Category, -7), storage.Pack(account));
        Assert.NotNull(sound.TryUnpack());
        for (var bit = 0; bit < sound.Fields.Length * 8; bit++)
        {
            var bytes = sound.Fields.ToArray();
            bytes[bit / 8] ^= (byte)(1 << bit % 8);
            Assert.Null((sound with { Fields = bytes }).TryUnpack());
        }
    }

    /// <summary>Files of the first two versions have records without a sum, and the first no numbers of names.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Old_files_open_with_all_that_they_hold(int version)
    {
        using var store = new ClientStore(SmallSheet.Records);
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(server.Folder, $"version {version}")).FullName, "accounts.db");
        using (var storage = new Storage(file))
        {
            var account = CoreObjectProxyManager.Instance.createProxy(Account.Category);
            account.setAttribute("Gold", 7);
            storage.Put(-1, new(Account.Category, -1), storage.Pack(account));
            storage.Put(new StoredRecord(-2, new(Account.Category, -2), storage.Pack(account)));
            storage.Put(new Name(Names.Device, "old", -2));
        }
        using (var old = Storage.Open(file))
        using (var change = new SqliteCommand($"{(version == 1 ? "ALTER TABLE name DROP COLUMN number; " : "")}PRAGMA user_version={version}", old))
            change.ExecuteNonQuery();
        for (var start = 0; start < 2; start++)
        {
            using var next = Rescue.Open(file, new(file));
            Assert.Equal([-2, -1], next.Records().Where(static record => record.Fields.Single().Value.ToInt32() == 7).Select(static record => record.Account));
            Assert.Equal("old", next.Names().Single().Value);
        }
        Assert.False(File.Exists(file + ".damaged"));
    }

    /// <summary>A folder in its place cannot be written by anybody, whatever rights he has.</summary>
    [Fact]
    public void What_cannot_be_written_is_named()
    {
        var file = Directory.CreateDirectory(Path.Combine(server.Folder, "closed", "accounts.db")).FullName;
        Assert.Contains(file, Assert.Throws<ServerException>(() => Rescue.Open(file, new(file))).Message, StringComparison.Ordinal);
        new LogFile(file).Write(LogLevel.Error, "nobody reads this", "");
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
