namespace Quorvex.Game;

/// <summary>Shows what is logged while it is active, over the right half of the screen.</summary>
public sealed class KSAssetBundleLogGUI : Component
{
    private const int MAX_LOG = 50;

    [Slot] private Label m_Text;

    private readonly List<string> lines = [];

    protected override void OnActivated() => LogOutput.Written += Add;

    protected override void OnDeactivated() => LogOutput.Written -= Add;

    private void Add(LogEntry entry)
    {
        if (lines.Count >= MAX_LOG)
            lines.Clear();
        lines.Add($"[{entry.Level}] : {entry.Text}{(entry.Stack.Length > 0 ? "\n" : "")}{entry.Stack}");
        m_Text.Text = string.Join("\n ", lines);
    }
}
