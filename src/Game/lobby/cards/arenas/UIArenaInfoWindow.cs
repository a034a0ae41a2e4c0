namespace Quorvex.Game;

/// <summary>The ladder of arenas, the highest on top. It opens at the player's own.</summary>
[Window("ARENAINFO_WINDOW")]
public sealed class UIArenaInfoWindow : UIGenericWindow
{
    [Slot] private UIArenaItem m_ArenaPrefab;
    [Slot] private Node[] m_Halves = [];
    [Slot] private ScrollView m_ContentScroll;
    [Slot] private Label m_WayText;

    private (int Trophy, bool HasSeason)? built;

    public override void OnAssignForeground()
    {
        var isOpening = !isShown;
        Build();
        base.OnAssignForeground();
        if (isOpening && m_ContentScroll.Node.GetAllBelow<UIArenaItem>().Find(row => row.IsOwn) is { } own)
            m_ContentScroll.Align((UiNode)own.Node, new(0.5f), new(0.5f));
    }

    protected override void OnCreate() => this.Follow(Build);

    /// <summary>Locks and the own arena follow the trophies, so the rows are made anew when those have changed.</summary>
    private void Build()
    {
        var now = (QXClient.Account?.Trophy ?? 0, QXClient.Account is { CurrentSeason.Length: > 0 });
        if (built == now)
            return;
        built = now;
        var (trophies, hasSeason) = now;
        Array.ForEach(m_Halves, static half => half.DestroyChildren());
        var own = KSArenaConfigDataCenter.GetArena(trophies);
        var arenas = KSArenaConfigDataCenter.Arenas.Reverse().Where(arena => hasSeason || arena.ResetTrophy == -1).ToList();
        foreach (var (i, arena) in arenas.Index())
            m_ArenaPrefab.Instantiate(m_Halves[i * m_Halves.Length / arenas.Count]).setContent(arena, isLock: arena.Trophy > trophies, isOwn: arena.Arena == own);
        m_WayText.Text = Text.Of($"<sprite=trophy> {trophies:N0}   {WayUp(trophies, hasSeason)}");
    }

    private static string WayUp(int trophies, bool hasSeason) =>
        KSArenaConfigDataCenter.Arenas.FirstOrDefault(arena => arena.Trophy > trophies && (hasSeason || arena.ResetTrophy == -1)) is { NameID: [var name, ..] } next
            ? QXLocalization.Get(KSGlobalString.ARENA_WAY, next.Trophy - trophies, QXLocalization.Get(name.ID)) : "";
}
