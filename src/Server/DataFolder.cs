using System.Text;
using System.Text.Json;

namespace Quorvex.Server;

/// <summary>The server's folder, readable by its user only. One server works in it.</summary>
public sealed class DataFolder : IDisposable
{
    private const string Hidden = ".new";
    private const int Room = 2 << 20;

    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(100);

    private readonly FileStream held;
    private readonly string ports;

    private DataFolder(FileStream held, string ports, string log)
    {
        (this.held, this.ports) = (held, ports);
        LastPorts = Read(held);
        Hide();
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

    /// <summary>Whether the disk takes what a server writes in its first minutes.</summary>
    public bool HasRoom()
    {
        var trial = ports + ".trial";
        try
        {
            File.WriteAllBytes(trial, new byte[Room]);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
        finally
        {
            File.Delete(trial);
        }
    }

    /// <summary>Writes where the server listens, for as long as it does.</summary>
    public void Tell(string line)
    {
        Write(held, line);
        using (var file = new FileStream(ports + Hidden, FileMode.OpenOrCreate))
            Write(file, line);
        File.Move(ports + Hidden, ports, overwrite: true);
    }

    public void Dispose()
    {
        Hide();
        held.Dispose();
    }

    private void Hide()
    {
        if (File.Exists(ports)) File.Move(ports, ports + Hidden, overwrite: true);
    }

    /// <summary>Over what is there: a full disk has room for nothing else.</summary>
    private static void Write(FileStream file, string line)
    {
        file.Position = 0;
        file.Write(Encoding.ASCII.GetBytes(line));
        file.SetLength(file.Position);
        file.Flush();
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
