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
}
