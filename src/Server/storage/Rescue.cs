using Microsoft.Data.Sqlite;

namespace Quorvex.Server;

/// <summary>Opens the accounts even when their file is damaged: with all that can still be read, and the newest copy for the rest.</summary>
internal static class Rescue
{
    private const string Rebuilt = ".rebuilt";

    /// <exception cref="ServerException">The file may not be read or written.</exception>
    public static Storage Open(string file, Copies copies)
    {
        try
        {
            return OpenSound(file, copies);
        }
        catch (SqliteException error)
        {
            throw new ServerException($"{file}: {error.Message} Let this user write the file and its folder, or choose another folder with --data.");
        }
    }

    private static Storage OpenSound(string file, Copies copies)
    {
        // The last server has died before it was in place.
        if (!File.Exists(file) && File.Exists(file + Rebuilt)) Move(file + Rebuilt, file);
        if (File.Exists(file) && TryRebuild(file, copies.Newest) is { } rebuilt)
        {
            // From the old one an expert may still save something.
            Move(file, file + ".damaged");
            Move(rebuilt, file);
        }
        if (File.Exists(file) && (copies.IsDue || Storage.IsOfOtherProgram(file))) copies.Make();
        return new(file);
    }

    /// <summary>Null when nothing is wrong.</summary>
    private static string? TryRebuild(string file, string? copy)
    {
        using var wreck = new Wreck(file);
        if (wreck.IsSound) return null;
        Log.Error($"{file} is damaged");
        var rebuilt = file + Rebuilt;
        Move(rebuilt, null);
        using var storage = new Storage(rebuilt);
        using var old = copy is null ? null : new Wreck(copy);
        if (!wreck.IsReadable)
            for (var account = LowestOf(wreck, old); account <= 0; account++)
                wreck.Seek(account);
        foreach (var record in wreck.Records.Values)
            storage.Put(record);
        foreach (var name in wreck.Names.Values)
            storage.Put(name);
        if (old is not null) Fill(storage, wreck, old, File.GetLastWriteTimeUtc(copy!));
        foreach (var account in wreck.Hurt.Where(account => account != 0 && !wreck.Has(account) && old?.Has(account) != true))
            if (wreck.Names.Values.Any(name => name.Account == account)) Log.Error($"{account} is lost");
        return rebuilt;
    }

    private static void Fill(Storage storage, Wreck wreck, Wreck old, DateTime time)
    {
        foreach (var lost in old.Records.Values.Where(IsLost).GroupBy(record => record.Account))
        {
            foreach (var record in lost)
                storage.Put(record);
            Log.Warning($"{lost.Key} has {(wreck.Has(lost.Key) ? $"{lost.Count()} records" : "everything")} as it was on {time:yyyy-MM-dd HH:mm}");
        }
        if (wreck.HasAllNames) return;
        foreach (var (key, name) in old.Names)
            if (!wreck.Names.ContainsKey(key)) storage.Put(name);

        // Some of it may have been used up since. Matches that were under way then are over now.
        bool IsLost(StoredRecord record) => !wreck.Records.ContainsKey((record.Account, record.ID)) && record.ID.Category != AutoGen.GameRecord.Category
            && (!wreck.IsReadable || wreck.Hurt.Contains(record.Account));
    }

    private static int LowestOf(params ReadOnlySpan<Wreck?> files)
    {
        var lowest = 0;
        foreach (var file in files)
            if (file is not null)
                lowest = file.Records.Keys.Select(key => key.Account).Concat(file.Names.Values.Select(name => name.Account)).Append(lowest).Min();
        return lowest;
    }

    /// <param name="to">None deletes it.</param>
    private static void Move(string file, string? to)
    {
        ReadOnlySpan<string> parts = ["", "-wal", "-shm"];
        // A new file must never stand beside the log of an old one.
        foreach (var part in parts)
            File.Delete((to ?? file) + part);
        foreach (var part in parts)
            if (File.Exists(file + part)) File.Move(file + part, to + part);
    }
}
