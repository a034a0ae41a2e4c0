namespace Quorvex.Game;

/// <summary>One item of the bag: what it is, and what can be made of it or got for it.</summary>
[Window("ITEMINFO_WINDOW")]
public sealed class UIItemInfoWindow : UIAnimatedWindow
{
    /// <summary>Of the window, by what can be done with the item.</summary>
    private static readonly float[] Heights = [620, 860, 1110];

    [Slot] private UICardInfoVisual m_MainItem, m_SynthItem;
    [Slot] private UITagList m_Tags;
    [Slot] private Label m_Description, m_SynthNameText, m_SynthCostText, m_SellEarnText;
    [Slot] private UIStepper m_SynthCount, m_SellCount;
    [Slot] private Button m_SynthButton, m_SynthInfoButton, m_SellMaxCountButton, m_SellButton;

    /// <summary>One of them is there: the item makes something, is sold, or neither.</summary>
    [Slot] private Node m_SynthFrame, m_SellFrame, m_NoTargetFrame;
    [Slot] private Node m_SynthVFX;
    [Slot(Optional = true)] private Sound? m_SfxSynth;

    private AutoGen.Item? m_Source;
    private CoreID m_UserTargetID;

    private enum Model { None, Sale, Synthesize }

    /// <summary>The player's own record of a card or an item; none when he has none.</summary>
    public static CoreID? TryGetEntityID(CoreID what) => what.Category == AutoGen.Item.Category
        ? KSItemDataCenter.GetHoldItem(what.ID)?.ID : KSCardDataCenter.GetHoldCard(what.ID, QXClient.Account)?.ID;

    /// <summary>Another item, or the same once more: the player chooses anew how many. When he has sold all, nothing is left to do here.</summary>
    public void Assign(int itemAssetID)
    {
        if (AutoGen.Item.Resolve(itemAssetID) is not { } item)
            return;
        var art = QXAssets.GetMaterial(itemAssetID);
        (m_Source, m_UserTargetID) = (item, CoreID.FromCombined(item.SynthesisTarget));
        m_TitleText?.Text = art.name;
        m_Description.Text = QXLocalization.Get(art.DescriptionID);
        ShowTags(art);
        m_SynthCount.Reset(0);
        m_SellCount.Reset(0);
        Refresh();
        if (m_SellFrame.Active && KSItemDataCenter.GetHoldItem(itemAssetID) is not { Count: > 0 })
            Close();
    }

    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        m_SynthVFX.Active = false;
    }

    protected override void OnCreate()
    {
        this.Follow(Refresh);
        m_SynthCount.Changed.Add(ShowPrices);
        m_SellCount.Changed.Add(ShowPrices);
        m_SellMaxCountButton.Click.Add(m_SellCount.SetMax);
        m_SynthButton.Click.Add(OnButtonClicked_Synth);
        m_SynthInfoButton.Click.Add(OnButtonClicked_SynthTargetInfo);
        m_SellButton.Click.Add(OnButtonClicked_Sell);
    }

    private void Refresh()
    {
        if (m_Source is not { } item)
            return;
        m_MainItem.AssignAsItem(item.SerialNumber, showUpgrade: true);
        var held = KSItemDataCenter.GetHoldItem(item.SerialNumber)?.Count ?? 0;
        var model = ModelOf(item);
        (m_SynthFrame.Active, m_SellFrame.Active, m_NoTargetFrame.Active) = (model == Model.Synthesize, model == Model.Sale, model == Model.None);
        Height = Heights[(int)model];
        if (model == Model.Synthesize)
        {
            ShowTarget();
            var most = item.SynthesisCount > 0 ? held / item.SynthesisCount : 0;
            m_SynthCount.SetMost(KSLimitDataCenter.IsLimit(m_UserTargetID) ? Math.Min(1, most) : most);
        }
        m_SellCount.SetMost(held);
        ShowPrices();
    }

    private Model ModelOf(AutoGen.Item item) => m_UserTargetID.Category switch
    {
        AutoGen.Item.Category => Model.Synthesize,
        // Nobody has a limited card twice.
        AutoGen.Card.Category when KSLimitDataCenter.IsLimit(m_UserTargetID) && TryGetEntityID(m_UserTargetID) is not null => item.Sale > 0 ? Model.Sale : Model.None,
        AutoGen.Card.Category => Model.Synthesize,
        _ => Model.None,
    };

    private int SynthCost => m_SynthCount.Value * (m_Source?.SynthesisCost ?? 0);

    private void ShowTarget()
    {
        if (m_UserTargetID.Category == AutoGen.Item.Category)
            m_SynthItem.AssignAsItem(m_UserTargetID.ID, showUpgrade: true);
        else if (UICard.Find(m_UserTargetID.ID) is { } view)
            m_SynthItem.Assign(view);
        m_SynthNameText.Text = m_UserTargetID.Category == AutoGen.Item.Category
            ? QXAssets.GetMaterial(m_UserTargetID.ID).name : QXAssets.GetCard(m_UserTargetID.ID).name;
    }

    private void ShowPrices()
    {
        m_SynthCostText.Text = KSGameTools.Price(SynthCost, QXClient.Account?.Gold, "gold");
        m_SynthButton.Interactable = m_SynthCount.Value > 0;
        m_SellEarnText.Text = Text.Of($"+{m_SellCount.Value * (m_Source?.Sale ?? 0):N0} <sprite=gold>");
        m_SellButton.Interactable = m_SellCount.Value > 0;
    }

    private void ShowTags(QXMaterial art)
    {
        m_Tags.Clear();
        m_Tags.Add(art.Rarity == KSGlobalEnum.CARD_RARITY.CONSTELLATION_LEGENDARY
            ? QXLocalization.Get(KSGlobalString.CARD_CONSTELLATION_LEGEND) : KSGameTools.Rarity2String(art.Rarity));
        foreach (var tag in art.TagList)
            m_Tags.Add(QXLocalization.Get(tag.TagID));
    }

    private void OnButtonClicked_Synth()
    {
        if (m_SynthCount.Value == 0 || m_Source is not { } source)
            return;
        if (QXClient.Account?.Gold < SynthCost)
            UILobby.Instance?.ShowBuyGoldWindow(SynthCost);
        else
            UILobby.Instance?.Synthesize(source, m_SynthCount.Value, OnMade);
    }

    private void OnMade()
    {
        if (!UIShowSynthesizeWindow.IsWorthy(m_UserTargetID))
        {
            (m_SynthVFX.Active, m_SynthVFX.Active) = (false, true);
            KSAudioManager.Instance?.PlaySound(m_SfxSynth);
        }
        Assign(m_Source!.SerialNumber);
    }

    private void OnButtonClicked_Sell()
    {
        if (m_SellCount.Value > 0 && m_Source is { } source)
            UILobby.Instance?.Sell(source, m_SellCount.Value, () => Assign(m_Source.SerialNumber));
    }

    private void OnButtonClicked_SynthTargetInfo()
    {
        if (m_UserTargetID.Category == AutoGen.Item.Category)
            Assign(m_UserTargetID.ID);
        else if (UICard.Find(m_UserTargetID.ID) is not { } view)
            return;
        else if (view.obtained)
            UILobby.Instance?.ShowCardInfo(view, showBottomToolbar: false);
        else
            UILobby.Instance?.ShowCardInfo(view.cardData!, 1);
    }
}
