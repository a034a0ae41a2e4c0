namespace Quorvex.Game;

// In which order the collection stands. No two cards are equal, or they would change places with each refresh.
public sealed partial class UICardDeck
{
    [Slot] private Button m_SortButton;
    [Slot] private Label m_SortText;

    private SortMethod m_SortMethod = SortMethod.Cost;

    public enum SortMethod { Rarity, Cost, Max }

    public SortMethod sortMethod
    {
        get => m_SortMethod;
        set
        {
            if (m_SortMethod == value)
                return;
            m_SortMethod = value;
            DiscardFocus();
            Rearrange(() =>
            {
                foreach (var collection in m_CardBackCollections)
                    collection.RefreshCardOrder(cardOrderComparer);
                m_LimitCollections.RefreshCardOrder(cardOrderComparer);
            }, glides: static _ => true);
            ShowSortText();
        }
    }

    public void OnClick_Sort() => sortMethod = (SortMethod)(((int)sortMethod + 1) % (int)SortMethod.Max);

    private Comparison<UICard> cardOrderComparer => m_SortMethod == SortMethod.Rarity ? Compare_Rarity : Compare_Cost;

    private static int Compare_Rarity(UICard a, UICard b) => Key(a, byRarity: true).CompareTo(Key(b, byRarity: true));

    private static int Compare_Cost(UICard a, UICard b) => Key(a, byRarity: false).CompareTo(Key(b, byRarity: false));

    /// <summary>Limited cards first, then by the arenas in which they are found.</summary>
    private static int Compare_Arena(UICard a, UICard b) =>
        (a.arenaData?.Arena ?? -1, a.cardData!.SerialNumber).CompareTo((b.arenaData?.Arena ?? -1, b.cardData!.SerialNumber));

    private static (int, int, int) Key(UICard view, bool byRarity)
    {
        var card = view.cardData!;
        return byRarity ? (card.Rarity, card.Cost, card.SerialNumber) : (card.Cost, card.Rarity, card.SerialNumber);
    }

    private void ShowSortText() =>
        m_SortText.Text = QXLocalization.Get(m_SortMethod == SortMethod.Rarity ? KSGlobalString.CARD_SORT_Rarity : KSGlobalString.CARD_SORT_Cost);
}
