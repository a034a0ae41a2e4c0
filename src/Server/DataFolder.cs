using System.Diagnostics;

namespace Quorvex.Server;

/// <summary>The server's folder, readable by its user only. One server works in it; others learn where that one listens.</summary>
public sealed class DataFolder : IDisposable
{
    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(10);

    private readonly FileStream? held;
    private readonly string ports;

    private DataFolder(string path)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(path);
        else Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        ports = Path.Combine(path, "ports.json");
        held = Hold(Path.Combine(path, "lock"));
        if (held is not null) File.Delete(ports);
        else Neighbour = Read();
        if (held is not null) Log.Sink = new LogFile(Path.Combine(path, "server.log")).Write;
    }

    /// <summary>The first line of the server that works here already.</summary>
    public string? Neighbour { get; }

    public static DataFolder Open(string path) => new(path);

    public void Tell(string line)
    {
        File.WriteAllText(ports + ".new", line);
        File.Move(ports + ".new", ports, overwrite: true);
    }

    public void Dispose() => held?.Dispose();

    private static FileStream? Hold(string file)
    {
        try
        {
            return new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>The other server may be about to start.</summary>
    private string Read()
    {
        for (var since = Stopwatch.StartNew(); since.Elapsed < LongestStart; Thread.Sleep(10))
            if (File.Exists(ports))
                return File.ReadAllText(ports);
        throw new ServerException($"another server holds {ports} and does not say where it listens");
    }
}
