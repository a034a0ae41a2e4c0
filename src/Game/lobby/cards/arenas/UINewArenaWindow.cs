namespace Quorvex.Game;

/// <summary>The player has come up in the world: his new arena, and what he finds from now on.</summary>
[Window("NEW_ARENA_WINDOW")]
public sealed class UINewArenaWindow : UIGenericWindow
{
    [Slot] private Node m_Place;
    [Slot] private UIArenaItem m_ArenaPrefab;

    public void Show(AutoGen.ArenaConfig arena)
    {
        m_Place.DestroyChildren();
        m_ArenaPrefab.Instantiate(m_Place).setContent(arena, isLock: false, isOwn: true);
        Show();
    }
}
