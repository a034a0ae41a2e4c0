using System.Text.Json;

namespace Quorvex.Game;

/// <summary>The server that runs beside this program. It writes into a file where it listens.</summary>
public static class LocalServer
{
    /// <summary>Waits until it does, and then has the settings lead there for this run.</summary>
    public static IEnumerator Find(string file, QXSettings settings)
    {
        while (!File.Exists(file))
            yield return null;
        var ports = JsonSerializer.Deserialize<Ports>(File.ReadAllText(file))!;
        settings.LoginAddress = new(Ports.Host, ports.Login) { Status = ConnectionStatus.LOGIN };
        settings.LobbyAddress = new(Ports.Host, ports.Lobby) { Status = ConnectionStatus.LOBBY };
        // It also answers in place of public services: without a network there is nothing to wait for.
        var web = $"http://{Ports.Host}:{ports.Http}/";
        settings.ServiceAddress = web;
        (settings.IPList, settings.BlockIPList, KSAssetBundleSettings.LocalURL) = ([web + "place"], [web], web);
    }

    /// <summary>Why it did not start, once for each time; empty where nobody knows. `./play` keeps what the server says in this file.</summary>
    public static string TakeReason()
    {
        if (Environment.GetEnvironmentVariable("SERVER_SAYS") is not { Length: > 0 } file || !File.Exists(file))
            return "";
        var reason = File.ReadLines(file).FirstOrDefault("");
        if (reason.Length > 0)
            File.WriteAllText(file, "");
        return reason;
    }
}
