namespace Quorvex.Server;

/// <summary>The server's log: a line a message. Secrets never come here.</summary>
public sealed class LogFile(string path)
{
    private const long Longest = 10 << 20;

    private readonly Lock gate = new();
    private readonly StreamWriter file = Open(path);

    public void Write(LogLevel level, string text, string stack)
    {
        lock (gate)
        {
            file.WriteLine($"{DateTime.UtcNow:yyyy-MM-dd HH:mm:ss.fff} {(level == LogLevel.Log ? "" : level + " ")}{text}");
            if (stack.Length > 0) file.WriteLine(stack);
        }
    }

    private static StreamWriter Open(string path)
    {
        if (new FileInfo(path) is { Exists: true, Length: > Longest }) File.Move(path, path + ".old", overwrite: true);
        return new(path, append: true) { AutoFlush = true };
    }
}
