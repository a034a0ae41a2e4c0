using Microsoft.Data.Sqlite;

namespace Quorvex.Server;

/// <summary>All that can be read of a file of accounts, however much of it is damaged.</summary>
internal sealed class Wreck : IDisposable
{
    private readonly SqliteConnection connection;
    private bool hasSums = true;

    public Wreck(string file)
    {
        connection = Storage.Open(file);
        Read("PRAGMA user_version", row => hasSums = row.GetInt32(0) >= Storage.FirstWithSums);
        var isOrderly = false;
        IsReadable = Read("PRAGMA quick_check", row => isOrderly = row.GetString(0) == "ok") && isOrderly;
        HasAllNames = ReadNames("");
        IsReadable &= ReadRecords("") && HasAllNames;
        if (IsReadable) return;
        // What lies behind a damaged page can be reached from the other end.
        ReadNames("ORDER BY kind DESC, value DESC");
        ReadRecords("ORDER BY account DESC, category DESC, id DESC");
    }

    public bool IsSound => IsReadable && Hurt.Count == 0;

    /// <summary>Every page is where it belongs; single records may be damaged all the same.</summary>
    public bool IsReadable { get; }

    public bool HasAllNames { get; }

    /// <summary>Accounts of which something is missing.</summary>
    public HashSet<int> Hurt { get; } = [];

    public Dictionary<(int Account, CoreID ID), StoredRecord> Records { get; } = [];
    public Dictionary<(string Kind, string Value), Name> Names { get; } = [];

    public bool Has(int account) => Records.ContainsKey((account, new(AutoGen.Account.Category, account)));

    /// <summary>Looks for an account between the damaged places.</summary>
    public void Seek(int account)
    {
        if (!ReadRecords($"WHERE account={account}")) Hurt.Add(account);
    }

    public void Dispose() => connection.Dispose();

    private bool ReadRecords(string which)
    {
        var (last, isHurt) = (0, false);
        return Read($"SELECT account, category, id, fields FROM record {which}", row =>
        {
            var record = StoredRecord.Read(row);
            if (!hasSums) record = record.Sealed();
            var isSound = record.TryUnpack() is not null;
            if (isSound) Records[(record.Account, record.ID)] = record;
            else Log.Error($"{record} is damaged");
            // Even the account may be wrong. Then it is that of a neighbour.
            if (isHurt || !isSound) Hurt.Add(record.Account);
            if (!isSound) Hurt.Add(last);
            (last, isHurt) = (record.Account, !isSound);
        });
    }

    private bool ReadNames(string which) => Read($"SELECT * FROM name {which}", row =>
    {
        var name = Name.Read(row);
        Names[(name.Kind, name.Value)] = name;
    });

    /// <summary>False where the damage ended it.</summary>
    private bool Read(string text, Action<SqliteDataReader> read)
    {
        try
        {
            using var query = new SqliteCommand(text, connection);
            using var row = query.ExecuteReader();
            while (row.Read())
                read(row);
            return true;
        }
        catch (Exception error) when (error is SqliteException or InvalidCastException or InvalidOperationException or OverflowException)
        {
            return false;
        }
    }
}
