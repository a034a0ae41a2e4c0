namespace Quorvex.Game;

/// <summary>A window of several pages. Each tab shows its own and hides the others'.</summary>
public class UITabWindow : UIAnimatedWindow
{
    [Slot] protected Tab[] m_Tabs = [];

    public sealed class Tab
    {
        [Slot] public Toggle m_Toggle;
        public Node? m_Content;

        /// <summary>What else comes and goes with the page.</summary>
        public Node? m_ScrollBar, m_SelectRegion;

        /// <summary>What comes and goes with the tab itself.</summary>
        public Node? m_Layout;
    }

    public void Show(int tabIndex)
    {
        Show();
        for (var i = 0; i < m_Tabs.Length; i++)
            m_Tabs[i].m_Toggle.IsOn = i == tabIndex;
    }

    public void HideTab(int tabIndex, bool isHide)
    {
        if (tabIndex < 0 || tabIndex >= m_Tabs.Length)
            return;
        var tab = m_Tabs[tabIndex];
        tab.m_Toggle.Node.Active = !isHide;
        if (tab is { m_Toggle.IsOn: true, m_Content: { } content })
            content.Active = !isHide;
        tab.m_Layout?.Active = !isHide;
    }

    protected override void OnPrepare()
    {
        base.OnPrepare();
        foreach (var tab in m_Tabs)
        {
            if (tab.m_Content is null)
                continue;
            tab.m_Toggle.Changed.Add(isOn => Turn(tab, isOn));
            Turn(tab, tab.m_Toggle.IsOn);
        }
    }

    private static void Turn(Tab tab, bool isOn)
    {
        foreach (var part in (ReadOnlySpan<Node?>)[tab.m_Content, tab.m_ScrollBar, tab.m_SelectRegion])
            part?.Active = isOn;
    }
}
