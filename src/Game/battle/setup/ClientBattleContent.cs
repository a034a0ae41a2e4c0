using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>What battles are made of, read from the data sheet that is loaded.</summary>
public static class ClientBattleContent
{
    private static BattleContent? current;

    /// <summary>Made at first use, which takes some 50 ms.</summary>
    public static BattleContent Current => current ??= Build();

    /// <summary>The data sheet has changed. A battle under way keeps what it began with.</summary>
    public static void Reset() => current = null;

    private static BattleContent Build() => BattleContent.Build(
        CoreObjectProxyManager.Instance, KSGameConfigDataCenter.GConfig, Read("units"), Read("stage"), EngineLog.Instance);

    /// <summary>They belong to the records: where those were downloaded, these were, too.</summary>
    private static byte[] Read(string name) =>
        DownloadedSheet.Load(name) ?? File.ReadAllBytes(ContentFolder.PathOf($"battle/{name}.json"));
}

/// <summary>Takes what battles report to the program's log.</summary>
internal sealed class EngineLog : IBattleLog
{
    public static EngineLog Instance { get; } = new();

    public void Write(string line) => Log.Error(line);
}
