using System.Collections;

namespace Quorvex.Game;

/// <summary>One item of the bag: what it is, and what can be made of it or got for it.</summary>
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
    private KSObjectCoroutine m_Work = null!;

    private enum Model { None, Sale, Synthesize }

    /// <summary>The player's own record of a card or an item; none when he has none.</summary>
    public static CoreID? TryGetEntityID(CoreID what) => what.Category == AutoGen.Item.Category
        ? KSItemDataCenter.GetHoldItem(what.ID)?.ID : UICard.Find(what.ID)?.entityData?.ID;

    public void Assign(int itemAssetID)
    {
        if (AutoGen.Item.Resolve(itemAssetID) is not { } item)
            return;
        var art = QXAssets.GetMaterial(itemAssetID);
        (m_Source, m_UserTargetID) = (item, CoreID.FromCombined(item.SynthesisTarget));
        m_MainItem.AssignAsItem(itemAssetID, showUpgrade: true);
        m_TitleText?.Text = art.name;
        m_Description.Text = QXLocalization.Get(art.DescriptionID);
        ShowTags(art);

        var held = KSItemDataCenter.GetHoldItem(itemAssetID)?.Count ?? 0;
        var model = ModelOf(item);
        (m_SynthFrame.Active, m_SellFrame.Active, m_NoTargetFrame.Active) = (model == Model.Synthesize, model == Model.Sale, model == Model.None);
        Height = Heights[(int)model];
        if (model == Model.Synthesize)
        {
            ShowTarget();
            var most = item.SynthesisCount > 0 ? held / item.SynthesisCount : 0;
            m_SynthCount.Reset(KSLimitDataCenter.IsLimit(m_UserTargetID) ? Math.Min(1, most) : most);
        }
        else if (model == Model.Sale)
        {
            m_SellCount.Reset(held);
            if (held == 0)
                Close();
        }
        ShowPrices();
    }

    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        m_SynthVFX.Active = false;
        ShowPrices();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Work = new(this);
        m_SynthCount.Changed.Add(ShowPrices);
        m_SellCount.Changed.Add(ShowPrices);
        m_SellMaxCountButton.Click.Add(m_SellCount.SetMax);
        m_SynthButton.Click.Add(OnButtonClicked_Synth);
        m_SynthInfoButton.Click.Add(OnButtonClicked_SynthTargetInfo);
        m_SellButton.Click.Add(OnButtonClicked_Sell);
    }

    private Model ModelOf(AutoGen.Item item) => m_UserTargetID.Category switch
    {
        AutoGen.Item.Category => Model.Synthesize,
        // Nobody has a limited card twice.
        AutoGen.Card.Category when UICard.Find(m_UserTargetID.ID) is { isLimit: true, obtained: true } => item.Sale > 0 ? Model.Sale : Model.None,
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
        if (m_Work.IsRunning || m_SynthCount.Value == 0 || m_Source is not { } source)
            return;
        if (QXClient.Account?.Gold < SynthCost)
            UILobby.Instance?.ShowBuyGoldWindow(SynthCost, null);
        else
            m_Work.StartCoroutineFull(Synthesize(source, m_SynthCount.Value));
    }

    private void OnButtonClicked_Sell()
    {
        if (!m_Work.IsRunning && m_SellCount.Value > 0 && m_Source is { } source)
            m_Work.StartCoroutineFull(Sell(source, m_SellCount.Value));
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

    /// <summary>Beside the lobby's slot: the player goes on here.</summary>
    private IEnumerator Synthesize(AutoGen.Item source, int count)
    {
        var target = m_UserTargetID;
        if (TryGetEntityID(source.ID) is { } held)
        {
            var order = new SynthEvent
            {
                EntityIDs = [held, TryGetEntityID(target) ?? CoreID.Empty],
                Operators = [new() { IndexOfSource = 0, IndexOfTarget = 1, NumTarget = count }],
            };
            m_CloseButton?.Interactable = false;
            var ask = UILobby.Ask(() => QXClient.Synthesis(order));
            yield return ask;
            m_CloseButton?.Interactable = true;
            if (!ask.isError && target.Category == AutoGen.Card.Category && QXAssets.GetCard(target.ID) is { Rarity: >= KSGlobalEnum.CARD_RARITY.LENGENDARY } card)
                yield return UILobby.Open<UIShowSynthesizeWindow>("SHOW_SYNTHESIZE_WINDOW", window => window.Show(target, card.name,
                    KSLimitDataCenter.IsLimit(target) ? QXLocalization.Get(KSGlobalString.CARD_CONSTELLATION_LEGEND) : KSGameTools.Rarity2String(card.Rarity)));
            else if (!ask.isError)
            {
                (m_SynthVFX.Active, m_SynthVFX.Active) = (false, true);
                KSAudioManager.Instance?.PlaySound(m_SfxSynth, 1);
            }
        }
        if (target.Category == AutoGen.Card.Category)
            UICardPage.Instance?.Refresh();
        ShowResult(source);
    }

    private IEnumerator Sell(AutoGen.Item source, int count)
    {
        if (TryGetEntityID(source.ID) is { } held)
        {
            m_CloseButton?.Interactable = false;
            yield return UILobby.Ask(() => QXClient.Sale(new() { [held] = count }));
            m_CloseButton?.Interactable = true;
        }
        ShowResult(source);
    }

    private void ShowResult(AutoGen.Item source)
    {
        UILobby.Instance?.RefreshUserInfo();
        UILobby.RefreshBackpack();
        QXNotification.Refresh(ENotifyID.LeveUpCard | ENotifyID.Material);
        Assign(source.SerialNumber);
    }
}
