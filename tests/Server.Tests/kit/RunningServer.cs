using System.Diagnostics;
using System.Text.Json;

namespace Server.Tests;

/// <summary>The real server in a process of its own. It serves all tests; each plays with an account of its own.</summary>
public sealed class RunningServer : IDisposable
{
    private static readonly string Program = Path.Combine(AppContext.BaseDirectory, "../../Server/release/Server.dll");

    private Process process;

    public RunningServer()
    {
        Time = new(Path.Combine(Folder, "time"));
        process = Start("0,0,0,0");
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("quorvex").FullName;

    /// <summary>Moves the server's clock, and that of every client here.</summary>
    public ShiftedTime Time { get; }

    public int LoginPort { get; private set; }
    public int LobbyPort { get; private set; }
    public int BattlePort { get; private set; }

    /// <summary>The server dies in the middle of whatever it does and comes back on its ports.</summary>
    /// <param name="meanwhile">Can change what it finds.</param>
    public void Kill(Action<Quorvex.Server.Storage>? meanwhile = null)
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        if (meanwhile is not null)
        {
            using var storage = new Quorvex.Server.Storage(Path.Combine(Folder, "server", "accounts.db"));
            meanwhile(storage);
        }
        process = Start($"{LoginPort},{LobbyPort},{BattlePort},0");
    }

    public void Dispose()
    {
        process.StandardInput.Close();
        if (!process.WaitForExit(5000)) process.Kill();
        process.Dispose();
        Time.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    private Process Start(string ports)
    {
        var started = System.Diagnostics.Process.Start(new ProcessStartInfo(
            Environment.ProcessPath is { } host && Path.GetFileNameWithoutExtension(host) == "dotnet" ? host : "dotnet",
            [Program, "--data", Path.Combine(Folder, "server"), "--ports", ports, "--time-offset", Path.Combine(Folder, "time"), "--seed", "1", "--pace", "50"])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        var line = started.StandardOutput.ReadLine() ?? throw new InvalidOperationException("the server did not start");
        var told = JsonDocument.Parse(line).RootElement;
        LoginPort = told.GetProperty("Login").GetInt32();
        LobbyPort = told.GetProperty("Lobby").GetInt32();
        BattlePort = told.GetProperty("Battle").GetInt32();
        return started;
    }
}
