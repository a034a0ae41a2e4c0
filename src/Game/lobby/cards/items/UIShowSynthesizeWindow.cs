namespace Quorvex.Game;

/// <summary>Presents a card that was made of its shards. A touch goes on once it stands.</summary>
[Window("SHOW_SYNTHESIZE_WINDOW")]
public sealed class UIShowSynthesizeWindow : UIGenericWindow, IPointerDown
{
    [Slot] private GoodsPicture m_TargetItemImage;
    [Slot] private Label m_TargetItemTitle, m_TargetItemSubTitle;
    [Slot] private ClipPlayer m_Animation;
    [Slot(Optional = true)] private Sound? m_ShowAudioClip;

    /// <summary>Only the rarest cards get so much attention.</summary>
    public static bool IsWorthy(CoreID made) =>
        made.Category == AutoGen.Card.Category && QXAssets.GetCard(made.ID).Rarity >= KSGlobalEnum.CARD_RARITY.LENGENDARY;

    public void Show(CoreID card)
    {
        var art = QXAssets.GetCard(card.ID);
        m_TargetItemImage.Show(card);
        m_TargetItemTitle.Text = art.name;
        m_TargetItemSubTitle.Text = KSLimitDataCenter.IsLimit(card)
            ? QXLocalization.Get(KSGlobalString.CARD_CONSTELLATION_LEGEND) : KSGameTools.Rarity2String(art.Rarity);
        Show();
    }

    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        KSAudioManager.Instance?.PlaySound(m_ShowAudioClip);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!m_Animation.IsPlaying())
            Close();
    }
}
