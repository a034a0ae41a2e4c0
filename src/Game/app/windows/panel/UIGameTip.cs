namespace Quorvex.Game;

/// <summary>Shows a piece of advice by chance, out of those that fit the player's arena.</summary>
public sealed class UIGameTip : Component
{
    [Slot] private AutoGen.ETipType m_type;
    [Slot] private Label m_Text;

    private readonly List<AutoGen.GameTip> m_CandidateList = [];
    private int m_AccountID;

    public void Refresh()
    {
        RefreshList();
        if (m_CandidateList.Count > 0)
            m_Text.Text = QXLocalization.Get(m_CandidateList[Rnd.Range(0, m_CandidateList.Count)].StringID);
    }

    /// <summary>Once for the first account that sees a tip; nobody minds what comes with a later arena.</summary>
    public void RefreshList()
    {
        if (m_AccountID != 0)
            return;
        var account = Lookups.Account;
        m_AccountID = account?.SerialNumber ?? 0;
        m_CandidateList.Clear();
        if (!CoreObjectProxyManager.Instance.loaded)
            return;
        var arena = KSArenaConfigDataCenter.GetArena(account?.Trophy ?? 0);
        foreach (var tip in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.GameTip>())
            if ((tip.Type is AutoGen.ETipType.None || tip.Type == m_type) && tip.Arena <= arena)
                m_CandidateList.Add(tip);
    }
}
