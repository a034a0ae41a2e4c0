using System.Numerics;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Quorvex.Server;

/// <summary>A row of an account as it lies on the disk. The sum behind the fields tells whether a bit has changed there.</summary>
internal readonly record struct StoredRecord(int Account, CoreID ID, byte[] Fields)
{
    private const int SumBytes = 4;

    public static StoredRecord Seal(int account, CoreID id, byte[] packed) =>
        new(account, id, [.. packed, .. BitConverter.GetBytes(Sum(account, id, packed))]);

    /// <summary>The columns: account, category, id, fields.</summary>
    public static StoredRecord Read(SqliteDataReader row) => new(row.GetInt32(0), new(row.GetString(1), row.GetInt32(2)), row.GetFieldValue<byte[]>(3));

    /// <summary>As it has to be now. The first servers wrote no sums.</summary>
    public StoredRecord Sealed() => !HasSum && TryUnpack(Fields) is not null ? Seal(Account, ID, Fields) : this;

    /// <summary>The fields; none of a damaged record.</summary>
    public List<KeyValuePair<string, CoreValue>>? TryUnpack() => HasSum ? TryUnpack(Fields.AsSpan()[..^SumBytes]) : null;

    public override string ToString() => $"{ID} of {Account}";

    private bool HasSum =>
        Fields.Length >= SumBytes && BitConverter.ToUInt32(Fields.AsSpan()[^SumBytes..]) == Sum(Account, ID, Fields.AsSpan()[..^SumBytes]);

    private static List<KeyValuePair<string, CoreValue>>? TryUnpack(ReadOnlySpan<byte> fields)
    {
        try
        {
            var reader = new ByteReader(fields);
            var list = new List<KeyValuePair<string, CoreValue>>();
            for (var count = reader.Count(leastBytesEach: 6); count > 0; count--)
                list.Add(new(reader.Str(), CoreValue.read(ref reader)));
            return reader.Remaining == 0 ? list : null;
        }
        catch (Exception error) when (error is InvalidDataException or ArgumentException or FormatException)
        {
            return null;
        }
    }

    private static uint Sum(int account, CoreID id, ReadOnlySpan<byte> fields)
    {
        var sum = BitOperations.Crc32C(BitOperations.Crc32C(0, (uint)account), (uint)id.ID);
        foreach (var part in Encoding.UTF8.GetBytes(id.Category))
            sum = BitOperations.Crc32C(sum, part);
        foreach (var part in fields)
            sum = BitOperations.Crc32C(sum, part);
        return sum;
    }
}
