namespace Quorvex.Server;

/// <summary>The server's log: a line a message. Secrets never come here.</summary>
/// <param name="longest">In bytes. Then a new file begins, and the last one stays beside it.</param>
public sealed class LogFile(string path, long longest = 10 << 20) : IDisposable
{
    private readonly Lock gate = new();
    private StreamWriter? file;

    public void Write(LogLevel level, string text, string stack)
    {
        lock (gate)
        {
            try
            {
                if (file is null || file.BaseStream.Length > longest) Open();
                file!.WriteLine($"{DateTime.UtcNow:yyyy-MM-dd HH:mm:ss.fff} {(level == LogLevel.Log ? "" : level + " ")}{text}");
                if (stack.Length > 0) file.WriteLine(stack);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The disk is full, or the file belongs to somebody else. The server has better things to do than to die of its log.
            }
        }
    }

    public void Dispose() => file?.Dispose();

    private void Open()
    {
        file?.Dispose();
        file = null;
        if (new FileInfo(path) is { Exists: true } last && last.Length > longest) File.Move(path, path + ".old", overwrite: true);
        file = new(path, append: true) { AutoFlush = true };
    }
}
