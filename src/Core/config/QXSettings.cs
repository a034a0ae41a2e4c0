using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quorvex;

/// <summary>What differs from build to build.</summary>
public sealed class QXSettings
{
    public enum SocialProductType { QUORVEX, QXSTG, QXREVIEW, QXPRD }

    private static readonly JsonSerializerOptions Format = new()
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>The server that the log-in starts at.</summary>
    public QXNetGameServerInfo LoginAddress { get; set; }

    /// <summary>The server for everything between log-in and battle.</summary>
    public QXNetGameServerInfo LobbyAddress { get; set; }

    /// <summary>Services that answer with the caller's public address and country, asked in this order.</summary>
    public IReadOnlyList<string> IPList { get; set; } = [];

    /// <summary>Well-known sites: where none answers, the network is closed.</summary>
    public IReadOnlyList<string> BlockIPList { get; set; } = [];

    /// <summary>Where the web services of the game are, such as that for links; it ends in a slash.</summary>
    public string ServiceAddress { get; set; } = "";

    /// <summary>A label behind the version that players see.</summary>
    public string VersionSuffix { get; set; } = "";
    public SocialProductType SocialProductName { get; set; }

    /// <summary>The active configuration record, or 0 for the default one.</summary>
    public int GameConfigID { get; set; }

    /// <summary>Reads the file that the build brings along.</summary>
    /// <exception cref="JsonException"/>
    public static QXSettings Read(string text)
    {
        var settings = JsonSerializer.Deserialize<QXSettings>(text, Format) ?? new();
        settings.LoginAddress = settings.LoginAddress with { Status = ConnectionStatus.LOGIN };
        settings.LobbyAddress = settings.LobbyAddress with { Status = ConnectionStatus.LOBBY };
        return settings;
    }

    /// <summary>Moves login and lobby, for this run, to the host that the operators name for the application's version.</summary>
    public void Apply(ServerConfiguration configuration, string version)
    {
        if (configuration.HostFor(version) is not { } host) return;
        LoginAddress = LoginAddress with { Host = host };
        LobbyAddress = LobbyAddress with { Host = host };
    }
}
