using AutoGen;

namespace Quorvex.Game;

/// <summary>Chooses the card to ask the guild for.</summary>
[Window("CARD_BACKPACK_WINDOW")]
public sealed class UICardBackPack : UIAnimatedWindow
{
    [Slot] private Label _RequestArena, _RequestRare;
    [Slot] private UICardBackPackCard m_CardPrefab;
    [Slot] private Node _HumanRoot, _DemonRoot, _FusoinRoot, _CommonRoot, _SuperImg, m_EmptyState;
    [Slot] private UICountdown _SuperTheEnds;
    [Slot] private UICardBackPackFocus _FocusObject;

    /// <summary>So many of a rarity, from common to epic.</summary>
    private static readonly int[] Counted = [KSGlobalString.GUILD_COPIES_COMMON, KSGlobalString.GUILD_COPIES_RARE, KSGlobalString.GUILD_COPIES_EPIC];

    private readonly List<UICardBackPackCard> m_Cards = new(16);

    public UICardBackPackFocus FocusObject => _FocusObject;

    /// <summary>The player's cards that can be asked for now.</summary>
    public static CardEntity[] GetBackpack() => QXClient.Account is not { } account ? [] :
    [
        .. (account.CardBackpack ?? []).Select(static id => CardEntity.Resolve(id.ID)).OfType<CardEntity>()
            .Where(held => Card.Resolve(held.Template) is { } card && KSGuildCenter.CanRequest(account, card)).OrderBy(static held => held.Template),
    ];

    public void Refresh()
    {
        _FocusObject.ResetData();
        var cards = GetBackpack();
        // Those of the last opening are used again.
        while (m_Cards.Count < cards.Length)
            m_Cards.Add(m_CardPrefab.Instantiate(_CommonRoot));
        for (var i = 0; i < m_Cards.Count; i++)
        {
            m_Cards[i].Node.Active = i < cards.Length;
            if (i >= cards.Length)
                continue;
            m_Cards[i].Node.SetParent(RootOf(Card.Resolve(cards[i].Template)!));
            m_Cards[i].Assign(cards[i], this);
        }
        foreach (var group in (Node[])[_HumanRoot, _DemonRoot, _FusoinRoot, _CommonRoot])
            group.Parent!.Active = group.Children.Any(static card => card.Active);
        m_EmptyState.Active = cards.Length == 0;
        ShowCounts(Array.Exists(cards, static held => Card.Resolve(held.Template)!.Rarity == (int)KSGlobalEnum.CARD_RARITY.EPIC));
    }

    public void OnGUIClose()
    {
        Close();
        _FocusObject.ResetData();
    }

    /// <summary>A player who is sent away has nobody to ask.</summary>
    protected override void OnCreate() => this.Follow(() =>
    {
        if (!UIGuild.HasGuild)
            OnGUIClose();
    });

    private Node RootOf(Card card) => (KSGlobalEnum.CARD_RACE)card.Race switch
    {
        KSGlobalEnum.CARD_RACE.HUMAN => _HumanRoot,
        KSGlobalEnum.CARD_RACE.DEVIL => _DemonRoot,
        KSGlobalEnum.CARD_RACE.FUSION => _FusoinRoot,
        _ => _CommonRoot,
    };

    /// <summary>Tells how many copies a request asks for. Epic cards have their day.</summary>
    private void ShowCounts(bool isEpicDay)
    {
        var trophies = QXClient.Account?.Trophy ?? 0;
        _RequestArena.Text = QXLocalization.Get(KSGlobalString.GUILD_CARD_BACKPACK_ARENA, KSArenaConfigDataCenter.GetArena(trophies));
        var counts = KSArenaConfigDataCenter.GetDonateRequest(trophies) ?? [];
        var parts = new List<string>();
        for (var rarity = KSGlobalEnum.CARD_RARITY.COMMON; rarity <= (isEpicDay ? KSGlobalEnum.CARD_RARITY.EPIC : KSGlobalEnum.CARD_RARITY.RARE); rarity++)
            if (counts.ElementAtOrDefault((int)rarity - 1) is not 0 and var count)
                parts.Add($"<color={KSGameTools.Rarity2Color(rarity)}>{QXLocalization.Get(Counted[(int)rarity - 1], count)}</color>");
        _RequestRare.Text = string.Join(QXLocalization.Get(KSGlobalString.GUILD_CARD_BACKPACK_OR), parts);
        _SuperImg.Active = isEpicDay;
        _SuperTheEnds.Stop();
        if (isEpicDay)
            _SuperTheEnds.Run(Lookups.UtcNow.Date.AddDays(1), () => _SuperImg.Active = false, static left =>
                QXLocalization.Get(KSGlobalString.SHOP_COUTNDOWN_1, KSGameTools.TimeSpan2String(left)));
    }
}
