using AutoGen;

namespace Quorvex.Game;

/// <summary>A day of the calendar.</summary>
public sealed class LoginRewardGift : Component
{
    [Slot] private GoodsPicture m_GiftImage;
    [Slot] private Label m_NumberOfDayText, m_CountText;

    /// <summary>The name of a chest, where there is room for it.</summary>
    [Slot(Optional = true)] private Label? m_NameText;
    [Slot] private Image m_Panel;
    [Slot] private Node m_StampObject;
    [Slot] private ClipPlayer m_StampAnimation;

    // How a day looks that has been, that is now, and that will be.
    [Slot] private Sprite[] m_Panels;
    [Slot] private string[] m_Looks;

    private bool isStamped;

    /// <summary>A page may have fewer days than places.</summary>
    public void Assign(IReadOnlyList<LoginRewardItem?> items, int indexOfCycle, bool stamp)
    {
        Node.Active = indexOfCycle < items.Count && items[indexOfCycle] is not null;
        if (!Node.Active || items[indexOfCycle] is not { } item)
            return;
        ResetStamp(stamp);
        Highlight(false);
        m_NumberOfDayText.Text = QXLocalization.Get(KSGlobalString.LOGIN_REWARD_NUMDAYS, indexOfCycle + 1);
        m_CountText.Text = GetCountText(item);
        m_NameText?.Text = GetChestName(item);
        Show(m_GiftImage, item);
    }

    /// <summary>With or without a stamp, and none of it moves.</summary>
    public void ResetStamp(bool stamp)
    {
        isStamped = stamp;
        m_StampObject.Active = stamp;
        if (stamp)
            m_StampAnimation.Sample(null, m_StampAnimation.Length());
    }

    public void Stamp()
    {
        isStamped = true;
        m_StampObject.Active = true;
        m_StampAnimation.Play();
    }

    public void Highlight(bool enable)
    {
        var look = enable ? 1 : isStamped ? 0 : 2;
        m_Panel.Sprite = m_Panels[look];
        m_NumberOfDayText.Look = m_CountText.Look = m_Looks[look];
    }

    public static void Show(GoodsPicture picture, LoginRewardItem item)
    {
        if (item.Icon.Length > 0)
            picture.Show(KSSpriteManager.GetSprite(item.Icon));
        else
            picture.Show(WhatOf(item));
    }

    /// <summary>Nothing for what is no chest.</summary>
    public static string GetChestName(LoginRewardItem item) =>
        item is { ChestCount: > 0, Chest: [var chest, ..] } ? QXLocalization.Get(ChestConfig.Resolve(chest.ID)?.NameID ?? 0) : "";

    /// <summary>How much there is of it. A chest with several things tells nothing.</summary>
    public static string GetCountText(LoginRewardItem item) => item switch
    {
        { ChestCount: > 0, Chest: [var chest, ..] } => item.DisplayType == ELoginRewardDisplay.RANDOM_ITEM ? GetChestRangedItemCountString(chest.ID) : "",
        { CardCount: > 0 } => KSGameTools.Count2String(item.CardCount),
        { ItemCount: > 0 } => KSGameTools.Count2String(item.ItemCount),
        { ResourcesCount: > 0 } => KSGameTools.Count2String(item.ResourcesCount),
        _ => "",
    };

    /// <summary>How much a chest with one kind of thing can hold of it.</summary>
    public static string GetChestRangedItemCountString(int id)
    {
        var chest = KSChestConfigDataCenter.GetChestConfig(id);
        if (chest.Total > 0)
        {
            var least = chest.RareProb > 0 ? chest.Rare : chest.EpicProb > 0 ? chest.Epic : chest.LegendaryProb > 0 ? chest.Legendary : chest.Total;
            return KSGameTools.Count2String(least, chest.Total);
        }
        if (chest.ChipNumMax > 0)
            return KSChestConfigDataCenter.GetChestChipNumRange(id) is [var from, var to] ? KSGameTools.Count2String(from, to) : "";
        if (chest.ResourceMax > 0)
            return KSGameTools.Count2String(chest.ResourceMin, chest.ResourceMax);
        if (ChestConfig.Resolve(id) is not { } config)
            return "";
        foreach (var material in RecordTexts.Json(config, config.MaterialNum).Members())
            return KSGameTools.Count2String(material.Value.NumberAt(0), material.Value.NumberAt(1));
        return config.StoneProb > 0 && RecordTexts.Numbers(config, config.StoneNum) is [var least2, ..] stones ? KSGameTools.Count2String(least2, stones[^1]) : "";
    }

    private static CoreID WhatOf(LoginRewardItem item) => item switch
    {
        { ChestCount: > 0, Chest: [var chest, ..] } => chest,
        { CardCount: > 0, Card: [var card, ..] } => card,
        { ItemCount: > 0, Item: [var thing, ..] } => thing,
        { ResourcesCount: > 0, Resources: [var money, ..] } => money,
        _ => CoreID.Empty,
    };
}
