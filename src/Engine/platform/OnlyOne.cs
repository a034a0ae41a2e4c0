using System.IO.Pipes;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Quorvex;

/// <summary>
/// One program runs in a profile. Starting a second one means the first: that one is called, and the second ends.
/// </summary>
public sealed partial class OnlyOne : IDisposable
{
    private const int AnyProcess = -1, MostAtTheDoor = 2;

    /// <summary>The first may be just starting or ending. If it neither ends nor answers, the wait is over.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10), Pause = TimeSpan.FromMilliseconds(100);

    private readonly FileStream? held;
    private readonly string door;

    private OnlyOne(FileStream? held, string door) => (this.held, this.door) = (held, door);

    /// <summary>Null when another program runs in the profile, and has heard the word.</summary>
    public static OnlyOne? Enter(PlatformOptions options, string word = "")
    {
        var folder = Platform.FolderOf(options);
        var door = $"{options.Application}-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..16]}";
        for (var end = Environment.TickCount64 + (long)Patience.TotalMilliseconds; ; Thread.Sleep(Pause))
        {
            if (Hold(folder, out var isForbidden) is { } held) return new(held, door);
            if (Call(door, word)) return null;
            if (isForbidden || Environment.TickCount64 > end) return new(null, door);
        }
    }

    /// <summary>Is called on the main thread, with the word of whoever else was started, until the result is disposed.</summary>
    public IDisposable Listen(Action<string> called)
    {
        var end = new CancellationTokenSource();
        _ = Task.Run(() => Listen(called, end.Token));
        return new Ending(end);
    }

    public void Dispose() => held?.Dispose();

    private async Task Listen(Action<string> called, CancellationToken end)
    {
        NamedPipeServerStream? open = null;
        try
        {
            open = Open();
            while (true)
            {
                await open.WaitForConnectionAsync(end).ConfigureAwait(false);
                // Somebody always waits at the door, or a third start would call nobody.
                using var pipe = open;
                open = Open();
                using var reader = new StreamReader(pipe);
                if (await reader.ReadLineAsync(end).ConfigureAwait(false) is { } word) Engine.Post(() => called(word));
            }
        }
        catch (OperationCanceledException)
        {
            // The program ends.
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"a second start cannot call this one: {error.Message}");
        }
        finally
        {
            open?.Dispose();
        }
    }

    private NamedPipeServerStream Open() =>
        new(door, PipeDirection.In, MostAtTheDoor, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);

    private static bool Call(string door, string word)
    {
        // Only who has the keyboard may give it to another program.
        if (OperatingSystem.IsWindows()) AllowSetForegroundWindow(AnyProcess);
        try
        {
            using var pipe = new NamedPipeClientStream(".", door, PipeDirection.Out, PipeOptions.CurrentUserOnly);
            pipe.Connect(Pause);
            pipe.Write(Encoding.UTF8.GetBytes($"{word.ReplaceLineEndings("")}\n"));
            return true;
        }
        catch (Exception error) when (error is TimeoutException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <param name="folder">Of the profile.</param>
    /// <param name="isForbidden">No wait will help.</param>
    private static FileStream? Hold(string folder, out bool isForbidden)
    {
        isForbidden = false;
        try
        {
            Directory.CreateDirectory(folder);
            return new(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            isForbidden = error is UnauthorizedAccessException;
            return null;
        }
    }

    [LibraryImport("user32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AllowSetForegroundWindow(int process);

    private sealed class Ending(CancellationTokenSource source) : IDisposable
    {
        public void Dispose() => source.Cancel();
    }
}
