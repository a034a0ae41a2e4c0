namespace Quorvex.Game;

/// <summary>Lets an element of the lobby explain itself: its template binds <see cref="ShowInfo"/> to a tap.</summary>
public sealed class UIGenericInfoShown : Component
{
    [Slot] private int m_TitleID, m_ContentID, m_PreferredWidth = -1;

    public void ShowInfo() => UILobby.Instance?.ShowGenericInfoWindow(m_TitleID, m_ContentID, m_PreferredWidth, (UiNode)Node);
}
