/*
 * Writes records, names and the turns of matches to three SQLite tables and reads them back. The
 * constructor opens the file, brings its tables to the current version and only then prepares the
 * commands that the Put and Drop methods reuse. The first write opens a transaction, later ones
 * join it and Commit ends it, so that a round is kept whole or not at all. Commands, byte writer
 * and transaction are shared without a lock, so calls must not overlap.
 */
using Microsoft.Data.Sqlite;
using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>
/// The accounts on disk. Everything is read at start; later the server only writes. What a round changed is on the disk when
/// <see cref="Commit"/> returns, also after a power cut. <see cref="Rescue"/> reads what is damaged.
/// </summary>
public sealed class Storage : IDisposable
{
    /// <summary>Of the file. In older ones some records have no sum.</summary>
    internal const int FirstWithSums = 3;

    /// <summary>
    /// Kept in the file as user_version. Raising it needs a step in Prepare, which refuses versions
    /// it does not know.
    /// </summary>
    private const int Version = 3;

    /// <summary>Stands in the file for the program that has written there last. Each version has another.</summary>
    private static readonly int Program = typeof(Storage).Module.ModuleVersionId.GetHashCode();

    private readonly SqliteConnection connection;
    private readonly SqliteCommand put, drop, name, unname, turn, unturn;
    private readonly ByteWriter fields = new();
    /// <summary>
    /// Null between rounds; the first write after a Commit opens the next.
    /// </summary>
    private SqliteTransaction? round;

    public Storage(string file)
    {
        connection = Open(file);
        // Must run outside a transaction, where SQLite lets both be changed. FULL syncs the log at
        // each commit; with NORMAL a power cut could take the last rounds.
        Run("PRAGMA journal_mode=WAL; PRAGMA synchronous=FULL");
        Prepare();
        // Comes after Prepare, so a file refused for its version does not get this mark.
        Run($"PRAGMA application_id={Program}");
        put = Command("INSERT OR REPLACE INTO record VALUES ($0, $1, $2, $3)", 4);
        drop = Command("DELETE FROM record WHERE account=$0 AND category=$1 AND id=$2", 3);
        name = Command("INSERT OR REPLACE INTO name VALUES ($0, $1, $2, $3, $4)", 5);
        unname = Command("DELETE FROM name WHERE kind=$0 AND value=$1", 2);
        // A plain INSERT: storing the same match and number twice breaks the primary key, and Run
        // then ends the process.
        turn = Command("INSERT INTO turn VALUES ($0, $1, $2)", 3);
        unturn = Command("DELETE FROM turn WHERE match=$0", 1);
    }

    public IEnumerable<(int Account, CoreID ID, List<KeyValuePair<string, CoreValue>> Fields)> Records()
    {
        // Carries no transaction, so the library refuses it while a round is open; the same holds
        // for Names and Turns.
        using var query = new SqliteCommand("SELECT account, category, id, fields FROM record", connection);
        using var row = query.ExecuteReader();
        while (row.Read())
            if (StoredRecord.Read(row) is var record && record.TryUnpack() is { } fields) yield return (record.Account, record.ID, fields);
            else Log.Error($"{record} is damaged and left out");
    }

    public IEnumerable<Name> Names()
    {
        // Name.Read goes by position, so the column order matters. A number added by Prepare
        // stands last, as in a new table.
        using var query = new SqliteCommand("SELECT * FROM name", connection);
        using var row = query.ExecuteReader();
        while (row.Read())
            yield return Name.Read(row);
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
            // Fills the gaps so that the index equals the turn's number: rows 0 and 3 give four
            // entries, with 1 and 2 empty.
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
        // Must be a copy, because the next Pack or PutTurn overwrites the shared writer.
        return fields.Written.ToArray();
    }

    public void Put(int account, CoreID id, byte[] packed) => Put(StoredRecord.Seal(account, id, packed));
    internal void Put(StoredRecord record) => Run(put, record.Account, record.ID.Category, record.ID.ID, record.Fields);
    public void Drop(int account, CoreID id) => Run(drop, account, id.Category, id.ID);
    public void Put(Name value) => Run(name, value.Kind, value.Value, value.Account, value.Until, value.Number);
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
        // Keeps an open round instead of dropping it; Rescue relies on this when it fills a
        // rebuilt file and then moves it.
        Commit();
        connection.Dispose();
    }

    internal static bool IsOfOtherProgram(string file)
    {
        // Has to be asked before a Storage is made for the file, as the constructor overwrites the
        // mark.
        using var connection = Open(file);
        using var query = new SqliteCommand("PRAGMA application_id", connection);
        return (long)query.ExecuteScalar()! != Program;
    }

    internal static SqliteConnection Open(string file)
    {
        // Without pooling, disposing really closes the file, which can then be moved or deleted. A
        // missing file is created.
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        connection.Open();
        return connection;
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
            // Runs no finally blocks, so Dispose cannot commit a half-written round on the way
            // out.
            Environment.FailFast("the accounts cannot be stored");
        }
    }

    private void Prepare()
    {
        using var query = new SqliteCommand("PRAGMA user_version", connection);
        var version = (long)query.ExecuteScalar()!;
        if (version == Version) return;
        if (version is 1 or 2)
        {
            // Begun in plain SQL, so the connection knows of no transaction and the commands in
            // SealAll run without being given one.
            Run("BEGIN");
            // With 0, old names count as older than those numbered later and go first when there
            // are too many.
            if (version == 1) Run("ALTER TABLE name ADD COLUMN number INTEGER NOT NULL DEFAULT 0");
            SealAll();
            // The version changes in the same transaction as the rows, so a conversion cut short
            // starts again from the old state.
            Run($"PRAGMA user_version={Version}; COMMIT");
            return;
        }
        if (version != 0) throw new ServerException($"{connection.DataSource} was written by another version of the server");
        // A new file reports version 0 and gets its tables here.
        Run($"""
            BEGIN;
            CREATE TABLE record(account INTEGER, category TEXT, id INTEGER, fields BLOB, PRIMARY KEY(account, category, id)) WITHOUT ROWID;
            CREATE TABLE name(kind TEXT, value TEXT, account INTEGER, until INTEGER, number INTEGER, PRIMARY KEY(kind, value)) WITHOUT ROWID;
            CREATE TABLE turn(match INTEGER, number INTEGER, actions BLOB, PRIMARY KEY(match, number)) WITHOUT ROWID;
            PRAGMA user_version={Version};
            COMMIT;
            """);
    }

    private void SealAll()
    {
        // Read to the end first, so that no query is open on the table while its rows change.
        var records = new List<StoredRecord>();
        using (var query = new SqliteCommand("SELECT account, category, id, fields FROM record", connection))
        using (var row = query.ExecuteReader())
            while (row.Read())
                records.Add(StoredRecord.Read(row));
        using var change = Command("UPDATE record SET fields=$3 WHERE account=$0 AND category=$1 AND id=$2", 4);
        // The pattern matches whatever Sealed returns and only names it; the comparison then skips
        // records that sealing left equal.
        foreach (var old in records)
            if (old.Sealed() is var record && record != old) Set(change, record.Account, record.ID.Category, record.ID.ID, record.Fields).ExecuteNonQuery();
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
        // Set at each call, since the command outlives the round it last ran in.
        command.Transaction = round;
        Set(command, values);
        Try(() => command.ExecuteNonQuery());
    }

    private static SqliteCommand Set(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        // The values must be as many as the placeholders: with fewer, the last call's value would
        // stay in the rest.
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        return command;
    }

    /// <summary>
    /// Stands outside the rounds, and a failure reaches the caller as an exception instead of
    /// ending the process.
    /// </summary>
    private void Run(string text)
    {
        using var command = new SqliteCommand(text, connection);
        command.ExecuteNonQuery();
    }
}
