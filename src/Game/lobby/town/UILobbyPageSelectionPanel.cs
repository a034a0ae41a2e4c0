namespace Quorvex.Game;

/// <summary>The tabs at the foot of the lobby. There are none as long as there is one page.</summary>
public sealed class UILobbyPageSelectionPanel : Component
{
    [Slot] private Pager m_TargetPagedRect;
    [Slot] private ToggleGroup m_Marks;

    protected override void OnCreate()
    {
        m_TargetPagedRect.Marks = m_Marks;
        Node.Active = m_TargetPagedRect.Count > 1;
        m_TargetPagedRect.PageChanged.Add(page =>
        {
            if (m_TargetPagedRect.Pages[page].Get<UIShop>() is not null) KSAppsFlyer.Log("Click Shop");
        });
    }
}
