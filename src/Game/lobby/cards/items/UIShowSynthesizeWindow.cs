namespace Quorvex.Game;

/// <summary>Presents a card that was made of its shards. A touch goes on once it stands.</summary>
public sealed class UIShowSynthesizeWindow : UIGenericWindow, IPointerDown
{
    [Slot] private GoodsPicture m_TargetItemImage;
    [Slot] private Label m_TargetItemTitle, m_TargetItemSubTitle;
    [Slot] private ClipPlayer m_Animation;
    [Slot(Optional = true)] private Sound? m_ShowAudioClip;

    public void Show(CoreID card, string title, string subTitle)
    {
        m_TargetItemImage.Show(card);
        (m_TargetItemTitle.Text, m_TargetItemSubTitle.Text) = (title, subTitle);
        Show();
    }

    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        KSAudioManager.Instance?.PlaySound(m_ShowAudioClip, 1);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!m_Animation.IsPlaying())
            Close();
    }
}
