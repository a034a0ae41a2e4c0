using System.Text;
using System.Text.Json;

namespace Quorvex.Server;

/// <summary>The server's folder, readable by its user only. One server works in it.</summary>
public sealed class DataFolder : IDisposable
{
    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(100);

    private readonly FileStream held;
    private readonly string ports;

    private DataFolder(FileStream held, string ports, string log)
    {
        (this.held, this.ports) = (held, ports);
        LastPorts = Read(held);
        File.Delete(ports);
        Log.Sink = new LogFile(log).Write;
    }

    /// <summary>Where the last server in this folder listened, as the file that it held says; free ports if there was none.</summary>
    public Ports LastPorts { get; }

    /// <summary>
    /// Where another server works already, this one tells where that one listens, and stands by to take its place. Null when the end
    /// came first.
    /// </summary>
    public static DataFolder? Open(string path, CancellationToken end)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(path);
        else Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        var (ports, hasTold) = (Path.Combine(path, "ports.json"), false);
        while (true)
        {
            if (Hold(Path.Combine(path, "lock")) is { } held) return new(held, ports, Path.Combine(path, "server.log"));
            if (!hasTold && File.Exists(ports))
            {
                Console.WriteLine(File.ReadAllText(ports));
                hasTold = true;
            }
            if (end.WaitHandle.WaitOne(Pause)) return null;
        }
    }

    /// <summary>Writes where the server listens, for as long as it does.</summary>
    public void Tell(string line)
    {
        held.SetLength(0);
        held.Write(Encoding.ASCII.GetBytes(line));
        held.Flush();
        File.WriteAllText(ports + ".new", line);
        File.Move(ports + ".new", ports, overwrite: true);
    }

    public void Dispose()
    {
        File.Delete(ports);
        held.Dispose();
    }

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

    private static Ports Read(FileStream file)
    {
        try
        {
            return (file.Length > 0 ? JsonSerializer.Deserialize<Ports>(file) : null) ?? new();
        }
        catch (JsonException)
        {
            return new();
        }
    }
}
