namespace Quorvex.Game;

/// <summary>Battles to watch again: the player's own, and the best of each arena.</summary>
[Window("REVIEW_WINDOW")]
public sealed class UIReviewWindow : UITabWindow
{
    private const int LIST_ID_LOCAL = 0, LIST_ID_GLOBAL = 1;

    [Slot] private UIReviewListController m_LocalController, m_BrilliantController;
    [Slot] private Node m_LocalEmpty, m_BrilliantEmpty;
    [Slot] private Button m_PreArenaButton, m_NextArenaButton;
    [Slot] private Label ArenaNameText;

    private int m_SelectArena = -1, m_ArenaAmount;

    /// <summary>What the player looks at.</summary>
    public sealed record Spot(GameRecordListType List, int Arena, float Position);

    public Spot Place => m_Tabs[LIST_ID_GLOBAL].m_Toggle.IsOn
        ? new(GameRecordListType.Global, m_SelectArena, m_BrilliantController.Position)
        : new(GameRecordListType.User, m_SelectArena, m_LocalController.Position);

    /// <summary>Opens where the player has left.</summary>
    public IEnumerator Show(Spot place)
    {
        m_SelectArena = place.Arena;
        yield return Show(place.List);
        yield return null; // the rows need their heights
        (place.List == GameRecordListType.Global ? m_BrilliantController : m_LocalController).Position = place.Position;
    }

    /// <summary>Loads both lists, then opens on one of them.</summary>
    public IEnumerator Show(GameRecordListType listType)
    {
        if (m_SelectArena < 0)
            m_SelectArena = Math.Min(KSArenaConfigDataCenter.GetArena(QXClient.Account?.Trophy ?? 0), KSArenaConfigDataCenter.GetHighestArena());
        var own = UILobby.Ask(() => QXClient.GetGameRecordList(GameRecordListType.User, 0));
        yield return own;
        if (own.IsRefused(ClientErrors.GetGameRecordList))
            yield break;
        if (own.data is null or [])
            Prefs.Delete(KSGlobalDefine.PLAYERPREFS_LOBBY_REPLAY);
        m_LocalController.ResetContent(Resolve(own.data), GameRecordListType.User);
        m_LocalEmpty.Active = own.data is null or [];
        yield return RebuildContent();
        Show(listType == GameRecordListType.Global || own.data is null or [] ? LIST_ID_GLOBAL : LIST_ID_LOCAL);
    }

    protected override void OnCreate()
    {
        m_ArenaAmount = KSArenaConfigDataCenter.Arenas.Count(static arena => arena.ResetTrophy == -1) - 1;
        m_PreArenaButton.Click.Add(() => Turn(-1));
        m_NextArenaButton.Click.Add(() => Turn(1));
    }

    /// <summary>From the last arena on it goes round to the first.</summary>
    private void Turn(int step)
    {
        m_SelectArena += step;
        if (m_SelectArena < 1) m_SelectArena = m_ArenaAmount;
        else if (m_SelectArena > m_ArenaAmount) m_SelectArena = 1;
        StopTasks();
        StartTask(RebuildContent());
    }

    private IEnumerator RebuildContent()
    {
        ArenaNameText.Text = QXLocalization.Get(KSArenaConfigDataCenter.GetNameID(m_SelectArena).ID);
        var best = UILobby.Ask(() => QXClient.GetGameRecordList(GameRecordListType.Brilliant, m_SelectArena));
        yield return best;
        if (best.IsRefused(ClientErrors.GetGameRecordList))
            yield break;
        m_BrilliantController.ResetContent(Resolve(best.data).OrderByDescending(static record => record.StartTime), GameRecordListType.Brilliant);
        m_BrilliantEmpty.Active = best.data is null or [];
    }

    private static IEnumerable<AutoGen.GameRecord> Resolve(CoreID[]? ids) => (ids ?? []).Select(static id => AutoGen.GameRecord.Resolve(id.ID)).OfType<AutoGen.GameRecord>();
}
