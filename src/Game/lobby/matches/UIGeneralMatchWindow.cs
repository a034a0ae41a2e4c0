namespace Quorvex.Game;

/// <summary>The wait for one opponent: faces pass until he is found. A friend is known from the beginning.</summary>
[Window("GEN_MATCH_WINDOW")]
public sealed class UIGeneralMatchWindow : UIAnimatedWindow
{
    /// <summary>What is shown while the search goes on, and when it has ended.</summary>
    [Slot] private Node[] m_Images;
    [Slot] private Label m_MessageText, m_NameText, m_TrophyText, m_FriendName;
    [Slot] private Portrait m_Portrait, m_FriendPortrait;
    [Slot] private Node m_Stranger, m_Friend;
    [Slot(Optional = true)] private Sound? m_FoundSound;

    /// <param name="index">0 searches, 1 has found.</param>
    /// <param name="stringId">The number of the heading's text.</param>
    public void SetImage(int index, int stringId)
    {
        for (var i = 0; i < m_Images.Length; i++)
            m_Images[i].Active = i == index;
        m_MessageText.Text = QXLocalization.Get(stringId);
        if (index == 1)
            KSAudioManager.Instance?.PlaySound(m_FoundSound);
    }

    /// <param name="friend">Has agreed to play, so nobody leaves; none while a stranger is looked for.</param>
    public void ShowMatch(QXClient.CMatchInviteInfo? friend)
    {
        SetImage(0, friend is null ? KSGlobalString.MATCH_FIND_OPPONENT : KSGlobalString.MATCH_WAIT_MATCHED);
        m_CloseButton!.Node.Active = m_Stranger.Active = friend is null;
        m_Friend.Active = friend is not null;
        m_FriendPortrait.Show(friend?.AccID ?? 0);
        m_FriendName.Text = QXLocalization.FixDynamic(friend?.PlayerName ?? "");
        m_Portrait.Show(QXClient.Account?.ID.ID ?? 0);
        m_NameText.Text = QXLocalization.FixDynamic(QXClient.Account?.PlayerName ?? "");
        m_TrophyText.Text = Text.Of($"<sprite=trophy> {QXClient.Account?.Trophy ?? 0:N0}");
        Node.GetBelow<UIGameTip>()?.Refresh();
        Show();
    }

    public void DisableClose() => m_CloseButton!.Node.Active = false;
}
