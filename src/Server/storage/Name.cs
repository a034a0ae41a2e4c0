namespace Quorvex.Server;

/// <summary>Leads from something outside to an account: a device, a social account, the hash of a code.</summary>
/// <param name="Until">Unix seconds; 0 lasts.</param>
/// <param name="Number">Counts up, so that of two the older one is known.</param>
public readonly record struct Name(string Kind, string Value, int Account, long Until = 0, long Number = 0)
{
    /// <summary>Files of the first version have no numbers.</summary>
    internal static Name Read(Microsoft.Data.Sqlite.SqliteDataReader row) =>
        new(row.GetString(0), row.GetString(1), row.GetInt32(2), row.GetInt64(3), row.FieldCount > 4 ? row.GetInt64(4) : 0);
}
