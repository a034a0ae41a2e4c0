using System.Globalization;

namespace Quorvex.Server;

/// <summary>Copies of the accounts beside their file: one a day, and one before a new version of the program writes. The last three stay.</summary>
internal sealed class Copies(string file)
{
    private const int Kept = 3, Hour = 3_600_000;
    private const string Mark = ".copy-";

    private long next;

    public string? Newest => All.FirstOrDefault();

    /// <summary>Makes one in the background if the last is a day old. The server goes on writing.</summary>
    public void Work()
    {
        if (Environment.TickCount64 < next) return;
        next = Environment.TickCount64 + Hour;
        if (IsDue) Task.Run(Make);
    }

    /// <summary>A clock that was ahead must not hold it up.</summary>
    public bool IsDue => Newest is not { } last || (DateTime.UtcNow - File.GetLastWriteTimeUtc(last)).Duration() >= TimeSpan.FromDays(1);

    public void Make()
    {
        var unfinished = file + ".copying";
        try
        {
            File.Delete(unfinished);
            using (var from = Storage.Open(file))
            using (var to = Storage.Open(unfinished))
                from.BackupDatabase(to);
            using (var copy = new Wreck(unfinished))
                if (!copy.IsSound) throw new IOException("it cannot be read");
            File.Move(unfinished, file + Mark + DateTime.UtcNow.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture), overwrite: true);
            foreach (var old in All.Skip(Kept).ToArray())
                File.Delete(old);
        }
        catch (Exception error) when (error is IOException or Microsoft.Data.Sqlite.SqliteException)
        {
            Log.Error($"the accounts were not copied: {error.Message}");
        }
    }

    /// <summary>The newest first.</summary>
    private IEnumerable<string> All =>
        Directory.GetFiles(Path.GetDirectoryName(file)!, Path.GetFileName(file) + Mark + "*").OrderDescending(StringComparer.Ordinal);
}
