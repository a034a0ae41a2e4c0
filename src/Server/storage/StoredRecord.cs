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

    /// <summary>The fields; none of a damaged record.</summary>
    public List<KeyValuePair<string, CoreValue>>? TryUnpack()
    {
        try
        {
            var reader = new ByteReader(Fields);
            var list = new List<KeyValuePair<string, CoreValue>>();
            for (var count = reader.Count(leastBytesEach: 6); count > 0; count--)
                list.Add(new(reader.Str(), CoreValue.read(ref reader)));
            // The first servers wrote no sums.
            return reader.Remaining == 0 || (reader.Remaining == SumBytes && reader.UInt32() == Sum(Account, ID, Fields.AsSpan()[..^SumBytes])) ? list : null;
        }
        catch (Exception error) when (error is InvalidDataException or ArgumentException or FormatException)
        {
            return null;
        }
    }

    public override string ToString() => $"{ID} of {Account}";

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
