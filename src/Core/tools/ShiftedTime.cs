using System.Globalization;
using System.IO.MemoryMappedFiles;

namespace Quorvex;

/// <summary>
/// The system's time and an offset, so that days can be tried in seconds. The offset is a number of seconds, or eight bytes
/// in a file that several programs map: who writes there moves the dates of all of them at once.
/// </summary>
public sealed class ShiftedTime : TimeProvider, IDisposable
{
    private const double MostSeconds = 1e10;

    private readonly TimeSpan offset;
    private readonly MemoryMappedViewAccessor? shared;

    public ShiftedTime(string offset)
    {
        if (double.TryParse(offset, NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds))
        {
            this.offset = Math.Abs(seconds) < MostSeconds ? TimeSpan.FromSeconds(seconds)
                : throw new ArgumentException($"no date lies {offset} seconds away", nameof(offset));
            return;
        }
        using var file = MemoryMappedFile.CreateFromFile(offset, FileMode.OpenOrCreate, null, sizeof(long));
        shared = file.CreateViewAccessor(0, sizeof(long));
    }

    public TimeSpan Offset
    {
        get => shared is null ? offset : TimeSpan.FromTicks(shared.ReadInt64(0));
        set => (shared ?? throw new InvalidOperationException("the offset is fixed")).Write(0, value.Ticks);
    }

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Offset;

    public void Dispose() => shared?.Dispose();
}
