using Microsoft.Data.Sqlite;
using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>
/// The accounts on disk. Everything is read at start; later the server only writes. What a round changed is on the disk when
/// <see cref="Commit"/> returns, also after a power cut.
/// </summary>
public sealed class Storage : IDisposable
{
    private const int Version = 1, Corrupt = 11, NoDatabase = 26;

    private readonly SqliteConnection connection;
    private readonly SqliteCommand put, drop, name, unname, turn, unturn;
    private readonly ByteWriter fields = new();
    private SqliteTransaction? round;

    public Storage(string file)
    {
        connection = Open(file);
        if (!IsSound(connection))
        {
            connection.Dispose();
            SetAside(file);
            connection = Open(file);
        }
        Run("PRAGMA journal_mode=WAL; PRAGMA synchronous=FULL");
        Prepare();
        put = Command("INSERT OR REPLACE INTO record VALUES ($0, $1, $2, $3)", 4);
        drop = Command("DELETE FROM record WHERE account=$0 AND category=$1 AND id=$2", 3);
        name = Command("INSERT OR REPLACE INTO name VALUES ($0, $1, $2, $3)", 4);
        unname = Command("DELETE FROM name WHERE kind=$0 AND value=$1", 2);
        turn = Command("INSERT INTO turn VALUES ($0, $1, $2)", 3);
        unturn = Command("DELETE FROM turn WHERE match=$0", 1);
    }

    public IEnumerable<(int Account, CoreID ID, List<KeyValuePair<string, CoreValue>> Fields)> Records()
    {
        using var query = new SqliteCommand("SELECT account, category, id, fields FROM record", connection);
        using var row = query.ExecuteReader();
        while (row.Read())
            yield return (row.GetInt32(0), new(row.GetString(1), row.GetInt32(2)), ReadFields(row.GetFieldValue<byte[]>(3)));
    }

    public IEnumerable<Name> Names()
    {
        using var query = new SqliteCommand("SELECT kind, value, account, until FROM name", connection);
        using var row = query.ExecuteReader();
        while (row.Read())
            yield return new(row.GetString(0), row.GetString(1), row.GetInt32(2), row.GetInt64(3));
    }

    /// <summary>A match up to the last turn in which somebody did something.</summary>
    public List<KSLSActionList> Turns(int match)
    {
        using var query = new SqliteCommand("SELECT number, actions FROM turn WHERE match=$0 ORDER BY number", connection);
        query.Parameters.Add(new("$0", match));
        using var row = query.ExecuteReader();
        var turns = new List<KSLSActionList>();
        while (row.Read())
        {
            while (turns.Count < row.GetInt32(0))
                turns.Add(KSLSActionList.Empty);
            var actions = new ByteReader(row.GetFieldValue<byte[]>(1));
            turns.Add(KSLSActionList.Unpack(ref actions));
        }
        return turns;
    }

    /// <summary>A record's fields as they are stored. They carry their types, so that they survive a changed sheet.</summary>
    public byte[] Pack(CoreObjectProxy record)
    {
        fields.Truncate(0);
        fields.Int32(record.dataSet.Count());
        foreach (var (field, value) in record.dataSet)
        {
            fields.Str(field);
            CoreValue.write(fields, value);
        }
        return fields.Written.ToArray();
    }

    public void Put(int account, CoreID id, byte[] packed) => Run(put, account, id.Category, id.ID, packed);
    public void Drop(int account, CoreID id) => Run(drop, account, id.Category, id.ID);
    public void Put(Name value) => Run(name, value.Kind, value.Value, value.Account, value.Until);
    public void DropTurns(int match) => Run(unturn, match);

    public void PutTurn(int match, int number, KSLSActionList actions)
    {
        fields.Truncate(0);
        KSLSActionList.Pack(fields, actions);
        Run(turn, match, number, fields.Written.ToArray());
    }

    public void Drop(Name value) => Run(unname, value.Kind, value.Value);

    public void Commit()
    {
        if (round is null) return;
        Try(round.Commit);
        round.Dispose();
        round = null;
    }

    public void Dispose()
    {
        Commit();
        connection.Dispose();
    }

    /// <summary>Nobody could play on without a new file; from the old one an expert may still save something.</summary>
    private static void SetAside(string file)
    {
        foreach (var part in (ReadOnlySpan<string>)["", "-wal", "-shm"])
            if (File.Exists(file + part))
                File.Move(file + part, $"{file}.damaged{part}", overwrite: true);
        Log.Error($"{file} is damaged and was set aside; all accounts begin anew");
    }

    private static SqliteConnection Open(string file)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        connection.Open();
        return connection;
    }

    private static bool IsSound(SqliteConnection connection)
    {
        try
        {
            using var check = new SqliteCommand("PRAGMA quick_check", connection);
            return check.ExecuteScalar() is "ok";
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NoDatabase)
        {
            return false;
        }
    }

    /// <summary>A failure ends the process: nobody may hear of what was not kept.</summary>
    private static void Try(Action write)
    {
        try
        {
            write();
        }
        catch (SqliteException error)
        {
            Log.Exception(error);
            Environment.FailFast("the accounts cannot be stored");
        }
    }

    private static List<KeyValuePair<string, CoreValue>> ReadFields(byte[] bytes)
    {
        var reader = new ByteReader(bytes);
        var list = new List<KeyValuePair<string, CoreValue>>();
        for (var count = reader.Count(leastBytesEach: 6); count > 0; count--)
            list.Add(new(reader.Str(), CoreValue.read(ref reader)));
        return list;
    }

    private void Prepare()
    {
        using var query = new SqliteCommand("PRAGMA user_version", connection);
        var version = (long)query.ExecuteScalar()!;
        if (version == Version) return;
        if (version != 0) throw new ServerException($"{connection.DataSource} was written by another version of the server");
        Run($"""
            BEGIN;
            CREATE TABLE record(account INTEGER, category TEXT, id INTEGER, fields BLOB, PRIMARY KEY(account, category, id)) WITHOUT ROWID;
            CREATE TABLE name(kind TEXT, value TEXT, account INTEGER, until INTEGER, PRIMARY KEY(kind, value)) WITHOUT ROWID;
            CREATE TABLE turn(match INTEGER, number INTEGER, actions BLOB, PRIMARY KEY(match, number)) WITHOUT ROWID;
            PRAGMA user_version={Version};
            COMMIT;
            """);
    }

    private SqliteCommand Command(string text, int values)
    {
        var command = new SqliteCommand(text, connection);
        for (var i = 0; i < values; i++)
            command.Parameters.Add(new($"${i}", null));
        return command;
    }

    private void Run(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        round ??= connection.BeginTransaction();
        command.Transaction = round;
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        Try(() => command.ExecuteNonQuery());
    }

    private void Run(string text)
    {
        using var command = new SqliteCommand(text, connection);
        command.ExecuteNonQuery();
    }
}
