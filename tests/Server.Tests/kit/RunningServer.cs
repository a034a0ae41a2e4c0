using System.Buffers;
using System.Diagnostics;
using System.Text;
using System.Text.Json;

namespace Server.Tests;

/// <summary>The real server in a process of its own. It serves all tests; each plays with an account of its own.</summary>
public sealed class RunningServer : IDisposable
{
    private static readonly string Program = Path.Combine(AppContext.BaseDirectory, "../../Server/release/Server.dll");

    private readonly int pace;
    private Process process;

    public RunningServer() : this(150) { }

    /// <param name="pace">How many times faster matches run than for players.</param>
    internal RunningServer(int pace)
    {
        this.pace = pace;
        Time = new(Path.Combine(Folder, "time")) { Offset = TimeSpan.FromHours(Setting.Of("HOURS", 0)) };
        process = Start(AnyPorts);
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("quorvex").FullName;

    /// <summary>Moves the server's clock, and that of every client here.</summary>
    public ShiftedTime Time { get; }

    /// <summary>The date by its clock, wherever the tests before have left it. <see cref="Lookups"/> tells it only while there is a client.</summary>
    public DateTime Now
    {
        get => Time.GetUtcNow().UtcDateTime;
        set => Time.Offset = value - DateTime.UtcNow;
    }

    /// <summary>Codes and tokens that tests have used. In the end no file may tell any of them.</summary>
    public HashSet<string> Secrets { get; } = [];

    public int LoginPort { get; private set; }
    public int LobbyPort { get; private set; }
    public int BattlePort { get; private set; }
    public int HttpPort { get; private set; }

    /// <summary>In bytes.</summary>
    public long Memory
    {
        get
        {
            process.Refresh();
            return process.WorkingSet64;
        }
    }

    /// <summary>What the server has used of one processor so far.</summary>
    public TimeSpan Work
    {
        get
        {
            process.Refresh();
            return process.TotalProcessorTime;
        }
    }

    /// <summary>
    /// The server dies in the middle of whatever it does and comes back on its ports. Where it cannot, only this test fails: those
    /// behind it get a server that knows nobody yet.
    /// </summary>
    /// <param name="meanwhile">Can change the file of the accounts before the next one reads it.</param>
    public void Kill(Action<string>? meanwhile = null)
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        try
        {
            meanwhile?.Invoke(Path.Combine(Data, "accounts.db"));
            process = Start(() => $"{LoginPort},{LobbyPort},{BattlePort},0");
        }
        catch
        {
            Directory.Delete(Data, recursive: true);
            process = Start(AnyPorts);
            throw;
        }
    }

    /// <summary>The same in a while, whatever the test does then.</summary>
    public Death KillAfter(int milliseconds) => new(Task.Run(() =>
    {
        Thread.Sleep(milliseconds);
        Kill();
    }));

    /// <summary>What its log complains of.</summary>
    public IEnumerable<string> Complaints => File.ReadLines(Path.Combine(Data, "server.log"))
        .Where(static line => line.Contains(" Warning ", StringComparison.Ordinal) || line.Contains(" Error ", StringComparison.Ordinal) || line.Contains(" Exception ", StringComparison.Ordinal));

    public void Dispose()
    {
        process.StandardInput.Close();
        if (!process.WaitForExit(5000))
        {
            process.Kill();
            process.WaitForExit();
        }
        process.Dispose();
        Time.Dispose();
        var told = FindSecrets();
        Directory.Delete(Folder, recursive: true);
        Assert.True(told.Count == 0, string.Join('\n', told));
    }

    private string Data => Path.Combine(Folder, "server");

    /// <summary>The only place for the code of a device is the client's protected storage.</summary>
    private List<string> FindSecrets()
    {
        var any = SearchValues.Create([.. Secrets], StringComparison.OrdinalIgnoreCase);
        return
        [
            .. from file in Directory.GetFiles(Folder, "*", SearchOption.AllDirectories)
               where Path.GetFileName(file) != "protected.json"
               let text = File.ReadAllText(file, Encoding.Latin1)
               where text.AsSpan().ContainsAny(any)
               from secret in Secrets
               where text.Contains(secret, StringComparison.OrdinalIgnoreCase)
               select $"{secret} stands in {file}",
        ];
    }

    /// <summary>
    /// None that the system gives to whoever asks for any port, nor that test programs beside this one choose: while a server is dead,
    /// nobody else may take its own.
    /// </summary>
    private static string AnyPorts()
    {
        const int Programs = 64, Stretch = 340;
        var first = 10_000 + (Environment.ProcessId % Programs * Stretch) + Random.Shared.Next(Stretch - 2);
        return $"{first},{first + 1},{first + 2},0";
    }

    private Process Start(Func<string> ports)
    {
        var reason = "";
        for (var tries = 10; tries > 0; tries--)
        {
            if (TryStart(ports(), out reason) is { } started) return started;
            Thread.Sleep(500);
        }
        throw new InvalidOperationException($"the server did not start: {reason}");
    }

    private Process? TryStart(string ports, out string reason)
    {
        var started = System.Diagnostics.Process.Start(new ProcessStartInfo(
            Environment.ProcessPath is { } host && Path.GetFileNameWithoutExtension(host) == "dotnet" ? host : "dotnet",
            [Program, "--data", Data, "--ports", ports, "--time-offset", Path.Combine(Folder, "time"), "--seed", "1", "--pace", $"{pace}"])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        reason = "";
        if (started.StandardOutput.ReadLine() is not { } line)
        {
            reason = started.StandardError.ReadToEnd();
            started.Dispose();
            return null;
        }
        var told = JsonDocument.Parse(line).RootElement;
        LoginPort = told.GetProperty("Login").GetInt32();
        LobbyPort = told.GetProperty("Lobby").GetInt32();
        BattlePort = told.GetProperty("Battle").GetInt32();
        HttpPort = told.GetProperty("Http").GetInt32();
        return started;
    }

    /// <summary>No test ends before the server is back: the next one would have the trouble.</summary>
    public sealed class Death(Task task) : IDisposable
    {
        public bool IsOver => task.IsCompleted;

        public void Dispose() => task.GetAwaiter().GetResult();
    }
}
