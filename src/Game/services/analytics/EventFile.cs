namespace Quorvex.Game;

/// <summary>Writes events into the profile's folder, a line of JSON each, and keeps the last megabyte. They are sent nowhere.</summary>
public sealed class EventFile : IAnalytics
{
    /// <summary>There are two: one that grows, and the one before.</summary>
    private const long LargestFile = 1 << 19;

    public static string Path => System.IO.Path.Combine(Platform.DataFolder, "events.jsonl");
    public static string OldPath => System.IO.Path.ChangeExtension(Path, ".old.jsonl");

    public void Send(string name, IReadOnlyDictionary<string, string> values)
    {
        try
        {
            if (new FileInfo(Path) is { Exists: true, Length: >= LargestFile })
                File.Move(Path, OldPath, overwrite: true);
            File.AppendAllText(Path, Json.Write(new Line { Time = Lookups.UtcNow, Event = name, Values = values }) + "\n");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"an event was not kept: {error.Message}");
        }
    }

    private sealed class Line
    {
        public DateTime Time;
        public string Event = "";
        public IReadOnlyDictionary<string, string>? Values;
    }
}
