namespace Quorvex.Game;

/// <summary>A card has reached its next level: its copies pour in, and its figures climb.</summary>
[Window("CARD_UPGRADE_WINDOW")]
public sealed class UICardUpgradeWindow : UIGenericWindow
{
    [Slot] private Label _Name, _Lv;
    [Slot] private GoodsPicture _Image;
    [Slot] private UINumberTween _Count;
    [Slot] private UICardUpgradeAttribute[] _Attrs;

    /// <summary>What the player himself has learned; shown where a figure leaves room.</summary>
    [Slot] private Node m_Experience;
    [Slot] private Label m_ExperienceText;
    [Slot] private ClipPlayer _PlayAnimator;
    [Slot(Optional = true)] private Sound? _Sound;

    /// <param name="cardID">The number of the player's copy.</param>
    public void Assign(int cardID)
    {
        foreach (var row in _Attrs)
            row.Node.Active = false;
        if (UICardPage.Instance?.FindCardWithEntityID(cardID) is not { entityData: { } held, cardData: { } card }
            || card.LookupNextNum(held.Lv - 1) is not { } step || QXModuleManager.Assets is not { } collection)
            return;
        var art = collection.GetCard(card.SerialNumber);
        _Name.Text = art.name;
        _Lv.Text = QXLocalization.Get(KSGlobalString.LEVEL, held.Lv);
        _Image.Show(card.ID);
        UINumberTween.Begin(_Count.Node, step.Number, 0, Text.Of($"{{0:N0}}/{step.Number:N0}"))?.Play();
        var place = 0;
        foreach (var row in art.infoList)
        {
            row.GetNextDifferenceValue(collection, art.Rarity, held.Lv - 1, out var gain);
            if (gain == 0 || place == _Attrs.Length)
                continue;
            _Attrs[place].Node.Active = true;
            _Attrs[place++].Assign(row, QXCard.Attribute2Str(row, row.GetValue(collection, card, held.Lv)), gain);
        }
        m_Experience.Active = place < _Attrs.Length;
        m_ExperienceText.Text = QXLocalization.Get(KSGlobalString.CARD_EXPERIENCE, step.EXP);
        _PlayAnimator.Play();
        KSAudioManager.Instance?.PlaySound(_Sound);
    }

    public override void OnEnterBackground()
    {
        if (isShown)
        {
            UILobby.Instance?.UserPanel.PlayExpPS();
            UILobby.Instance?.ShowAccountUpgradeWindow();
        }
        base.OnEnterBackground();
    }
}
