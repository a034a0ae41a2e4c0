namespace Quorvex.Game;

/// <summary>A section of the collection: slots in rows, in the order of their cards. While it is empty it is not there.</summary>
public sealed class UICardCollection : Component
{
    [Slot] private Label m_CountText;
    [Slot] private UiNode m_CardsRoot;
    [Slot] private UICardSlot m_SlotPrefab;

    private readonly List<UICardSlot> m_SlotList = new(8);
    private readonly Queue<UICardSlot> m_RecycleSlots = new(8);

    public IEnumerable<UICard> cards => m_SlotList.Select(slot => slot.pluggedCard).OfType<UICard>();

    public bool empty => m_SlotList.Count == 0;

    /// <summary>Off takes the colours out of its cards.</summary>
    public bool chroma
    {
        set
        {
            foreach (var card in cards)
                card.chroma = value;
        }
    }

    public void Insert(UICard card, Comparison<UICard> order)
    {
        card.origin?.Recycle();
        var slot = AllocSlot();
        if (m_SlotList.FindIndex(slot => order(slot.pluggedCard!, card) >= 0) is >= 0 and var place)
        {
            slot.Node.PlaceBefore(m_SlotList[place].Node);
            m_SlotList.Insert(place, slot);
        }
        else
        {
            slot.Node.Index = m_CardsRoot.Children.Count - 1;
            m_SlotList.Add(slot);
        }
        slot.SetCard(card);
    }

    /// <summary>Empties a slot and takes it out.</summary>
    public void RecycleSlot(UICardSlot slot)
    {
        if (!m_SlotList.Remove(slot))
            return;
        slot.Discard();
        slot.Node.Active = false;
        m_RecycleSlots.Enqueue(slot);
    }

    /// <summary>Takes out the slots that have lost their cards.</summary>
    public void CloseUp()
    {
        foreach (var slot in m_SlotList.Where(static slot => slot.pluggedCard is null).ToArray())
            RecycleSlot(slot);
    }

    public void RecycleAll()
    {
        while (m_SlotList.Count > 0)
            RecycleSlot(m_SlotList[^1]);
    }

    public void RefreshCardOrder(Comparison<UICard> order)
    {
        var sorted = cards.ToArray();
        Array.Sort(sorted, order);
        foreach (var slot in m_SlotList)
            slot.Discard();
        for (var i = 0; i < sorted.Length; i++)
            m_SlotList[i].SetCard(sorted[i]);
    }

    public void RefreshContent()
    {
        m_CountText.Text = QXLocalization.Get(KSGlobalString.CARD_COLLECTION_COUNT, m_SlotList.Count);
        Node.Active = !empty;
    }

    private UICardSlot AllocSlot()
    {
        if (!m_RecycleSlots.TryDequeue(out var slot))
            return m_SlotPrefab.Instantiate(m_CardsRoot);
        slot.Node.Active = true;
        return slot;
    }
}
