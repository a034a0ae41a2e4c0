using AutoGen;

namespace Quorvex.Game;

/// <summary>
/// An invitation to a friendly battle. The host waits behind it; the guest may go on with what he does, and closing it
/// says no.
/// </summary>
[Window("INVITE_WINDOW")]
public sealed class UIInviteWindow : UIAnimatedWindow
{
    /// <summary>The ground that holds back the touches of the one who waits.</summary>
    [Slot] private Node m_MaskImage;
    [Slot] private Node m_InveteObject, m_InvetedObject, m_InveteCardObject;
    [Slot] private Label m_InviteTypeText, m_InviteStatusText, m_InvitedPlayerNameText, m_InvitePlayerNameText, m_InvitedTypeText;
    [Slot] private Button m_InvitedAcceptButton, m_InvitedCancelButton;
    [Slot] private CardFace[] m_CardImages;

    /// <summary>Tell side by side from one against one, in both forms of the window.</summary>
    [Slot] private Image[] m_TypeImage;
    [Slot] private Sprite[] m_TypeSprite;

    /// <summary>The race of the deck that a partner would bring.</summary>
    [Slot] private Image m_RaceImages;

    private InveiteType m_InviteType;
    private bool isOver;

    public enum InveiteType { Invite, Invited, Accepted }

    public void Show(InveiteType type, QXClient.CMatchInviteInfo info)
    {
        var (isHost, isPair) = (type == InveiteType.Invite, info.GameType == EGameType.NormalGame2v2);
        m_InviteType = type;
        m_MaskImage.Active = m_InveteObject.Active = isHost;
        m_InvetedObject.Active = !isHost;
        m_InveteCardObject.Active = !isHost && isPair;
        m_InviteTypeText.Text = QXLocalization.Get(isPair ? KSGlobalString.INVITE_NORMAL2V2_GAME : KSGlobalString.INVITE_FIXEDCARDLEVEL_GAME);
        m_InvitedTypeText.Text = QXLocalization.Get(isPair ? KSGlobalString.INVITE_2V2_REQUESTING : KSGlobalString.INVITE_FRIEND_REQUESTING);
        m_InvitePlayerNameText.Text = QXLocalization.FixDynamic(info.PlayerName);
        m_InvitedPlayerNameText.Text = QXLocalization.Get(KSGlobalString.INVITE_WAIT_REQUEST, QXLocalization.FixDynamic(info.PlayerName));
        foreach (var picture in m_TypeImage)
            picture.Sprite = m_TypeSprite[isPair ? 0 : 1];
        m_RaceImages.Sprite = CardFace.CrestOf((KSGlobalEnum.RACE_TYPE)info.Race);
        SetStatus(info.Status);
        for (var i = 0; i < m_CardImages.Length; i++)
            m_CardImages[i].Show(i < info.Cards.Count ? info.Cards[i] : 0);
        isOver = false;
        Show();
        StopTasks();
        if (isHost)
            StartTask(StatusPoll.Run(info.AccID, guest => SetStatus(guest.Status)));
    }

    /// <summary>Whatever has covered it was an answer, too: there is nothing left to come back for.</summary>
    public override void OnAssignForeground()
    {
        if (isOver)
            Close();
        else
            base.OnAssignForeground();
    }

    public override void OnEnterBackground()
    {
        // Once, and only while the other one still waits for an answer.
        var declines = isShown && m_InviteType == InveiteType.Invited && QXClient.MatchInviteInfo.InviteStatus == QXClient.EInviteStatus.Invite;
        base.OnEnterBackground();
        isOver = true;
        if (declines)
            UILobby.Instance?.InvitedCancel();
    }

    protected override void OnCreate()
    {
        m_InvitedCancelButton.Click.Add(Close);
        m_InvitedAcceptButton.Click.Add(() =>
        {
            m_InviteType = InveiteType.Accepted;
            UILobby.Instance?.AcceptMatch();
            Close();
        });
    }

    protected override void OnFrame()
    {
        if (!isShown)
            return;
        if (QXClient.MatchInviteInfo.IsCancelOrError)
            Close();
        else if (m_InviteType == InveiteType.Invited)
            m_InvitedAcceptButton.Interactable = UILobby.Instance is { IsMatching: false };
    }

    private void SetStatus(EAccountStatus status) => m_InviteStatusText.Text = QXLocalization.Get(status switch
    {
        EAccountStatus.Online => KSGlobalString.INVITE_FRIENDSTATUS_ONLINE,
        EAccountStatus.Busy => KSGlobalString.INVITE_FRIENDSTATUS_BUSY,
        _ => KSGlobalString.INVITE_FRIENDSTATUS_OFFLINE,
    });
}
