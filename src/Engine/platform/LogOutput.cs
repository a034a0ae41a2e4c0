using System.Collections.Concurrent;
using System.Globalization;
using System.Text;

namespace Quorvex;

/// <param name="Stack">Where an exception was thrown; else empty.</param>
public readonly record struct LogEntry(LogLevel Level, string Text, string Stack);

/// <summary>Where the <see cref="Log"/> goes while the engine runs: console and file at once, listeners on the main thread.</summary>
public static class LogOutput
{
    private const long LargestFile = 8 << 20;

    private static readonly Lock Gate = new();
    private static readonly ConcurrentQueue<LogEntry> Waiting = new();
    private static FileStream? file;

    /// <summary>Called on the main thread, once for each entry, in the order of writing.</summary>
    public static event Action<LogEntry>? Written;

    /// <summary>Writes to log.txt in this folder from now on; the file of the last run stays beside it as log.old.txt.</summary>
    internal static void Open(string folder)
    {
        lock (Gate)
        {
            Close();
            OpenFile(Path.Combine(folder, "log.txt"));
            Log.Sink = (level, text, stack) => Write(new(level, text, stack));
        }
    }

    internal static void Close()
    {
        lock (Gate)
        {
            file?.Dispose();
            file = null;
        }
    }

    /// <summary>Hands what has been written since the last call to the listeners.</summary>
    internal static void Deliver()
    {
        // What a listener writes waits for the next call, or one that logs would never come to an end.
        for (var count = Waiting.Count; count > 0 && Waiting.TryDequeue(out var entry); count--)
            Written?.Invoke(entry);
    }

    private static void Write(LogEntry entry)
    {
        Waiting.Enqueue(entry);
        var console = entry.Level == LogLevel.Log ? Console.Out : Console.Error;
        console.WriteLine(entry.Level == LogLevel.Exception ? entry.Stack : entry.Text);
        lock (Gate)
        {
            if (file is null)
                return;
            var text = string.Create(CultureInfo.InvariantCulture, $"{DateTime.UtcNow:yyyy-MM-dd HH:mm:ss.fff} {entry.Level}: {entry.Text}\n");
            try
            {
                file.Write(Encoding.UTF8.GetBytes(entry.Stack.Length == 0 ? text : text + entry.Stack.TrimEnd() + "\n"));
                file.Flush();
                if (file.Length > LargestFile)
                    OpenFile(file.Name);
            }
            catch (IOException)
            {
                // A full disk must not stop the game; the console still has the line.
            }
        }
    }

    private static void OpenFile(string path)
    {
        file?.Dispose();
        file = null;
        try
        {
            if (File.Exists(path))
                File.Move(path, Path.ChangeExtension(path, ".old.txt"), overwrite: true);
            file = new FileStream(path, SafeFile.Private(FileMode.Create));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"no log file: {error.Message}");
        }
    }
}
