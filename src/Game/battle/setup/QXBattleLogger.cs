using System.Diagnostics;
using System.Globalization;
using System.Text;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// With --log, keeps what a battle reports, and who reported it, in a file of its own in the player's data. Whoever looks into
/// a battle adds lines for as long.
/// </summary>
public sealed class QXBattleLogger(QXBattleData data) : IBattleLog
{
    private const string Folder = "Log";

    private readonly DateTime timestamp = DateTime.Now;
    private readonly StringBuilder lines = new(), post = new();

    public static bool IsOn { get; set; }

    public void Write(string line)
    {
        EngineLog.Instance.Write(line);
        lines.AppendLine(line);
        foreach (var frame in new StackTrace(1, fNeedFileInfo: true).GetFrames())
            lines.AppendLine(CultureInfo.InvariantCulture, $"\tat (line:{frame.GetFileLineNumber():0000}) {frame.GetMethod()?.DeclaringType}.{frame.GetMethod()?.Name}");
    }

    /// <summary>For a second file, without callers.</summary>
    public void LogPost(string line) => post.AppendLine(line);

    public void Close()
    {
        var folder = Path.Combine(Platform.DataFolder, Folder);
        Directory.CreateDirectory(folder);
        var file = Path.Combine(folder, Name);
        File.WriteAllText(file, lines.ToString());
        if (post.Length > 0) File.WriteAllText(file + ".2", post.ToString());
    }

    private string Name => data switch
    {
        { IsReplay: true } => $"Replay@{Math.Abs((long)data.MatchID)}.log",
        { IsWatch: true } => $"Watch@{Math.Abs((long)data.MatchID)}.log",
        { IsMatch: true } => $"Match@{Math.Abs((long)data.MatchID)}.log",
        _ => string.Create(CultureInfo.InvariantCulture, $"Battle@{timestamp:yyyy-MM-dd(HHmmss)}.log"),
    };
}
