namespace Quorvex.Game;

/// <summary>The wait for one opponent: faces pass until he is found.</summary>
public sealed class UIGeneralMatchWindow : UIAnimatedWindow
{
    /// <summary>What is shown while the search goes on, and when it has ended.</summary>
    [Slot] private Node[] m_Images;
    [Slot] private Label m_MessageText, m_NameText, m_TrophyText;
    [Slot] private Portrait m_Portrait;
    [Slot(Optional = true)] private Sound? m_FoundSound;

    /// <param name="index">0 searches, 1 has found.</param>
    /// <param name="stringId">The number of the heading's text.</param>
    public void SetImage(int index, int stringId)
    {
        for (var i = 0; i < m_Images.Length; i++)
            m_Images[i].Active = i == index;
        m_MessageText.Text = QXLocalization.Get(stringId);
        if (index == 1)
            KSAudioManager.Instance?.PlaySound(m_FoundSound, 1);
    }

    public void ShowMatch()
    {
        m_CloseButton!.Node.Active = true;
        m_Portrait.Show(QXClient.Account?.ID.ID ?? 0);
        m_NameText.Text = QXLocalization.FixDynamic(QXClient.Account?.PlayerName ?? "");
        m_TrophyText.Text = $"<sprite=trophy> {QXClient.Account?.Trophy ?? 0:N0}";
        Node.GetBelow<UIGameTip>()?.Refresh();
        Show();
    }

    public void DisableClose() => m_CloseButton!.Node.Active = false;
}
