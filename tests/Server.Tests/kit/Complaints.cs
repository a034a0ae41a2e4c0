namespace Server.Tests;

/// <summary>Listens to the game's log as long as it exists, and keeps what should not stand there.</summary>
internal sealed class Complaints : IDisposable
{
    private readonly Action<LogLevel, string, string> usual = Log.Sink;
    private readonly List<string> heard = [];

    public Complaints(LogLevel from) => Log.Sink = (level, text, where) =>
    {
        // A connection may end while something is being sent, and every start tells how long it took.
        if (level >= from && !text.StartsWith("[CTechnologyBase]", StringComparison.Ordinal) && !text.StartsWith("[StopWatch]", StringComparison.Ordinal))
            lock (heard) heard.Add($"{level}: {text}\n{where}");
        usual(level, text, where);
    };

    public string? First
    {
        get
        {
            lock (heard) return heard.FirstOrDefault();
        }
    }

    public void Dispose() => Log.Sink = usual;
}
