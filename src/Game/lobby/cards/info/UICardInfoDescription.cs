namespace Quorvex.Game;

/// <summary>
/// Tells all about a card: picture, name, what players call it, its figures, and below them the cards that it brings along.
/// </summary>
public class UICardInfoDescription : Component
{
    private const string Gain = " <color=gain>{0}{1}</color>";

    [Slot] protected UICardInfoVisual m_CardVisual;
    [Slot] private Label m_NameText, m_Description;
    [Slot(Optional = true)] private UITagList? m_Tags;
    [Slot] private UiNode m_DetailRoot;
    [Slot] private UICardInfoDetail m_DetailPrefab;

    /// <summary>Where the cards stand that rows link to. A template cannot hold itself, so each hands it on to the next.</summary>
    [Slot] private UiNode m_DetailLinkRoot;
    [Slot(Optional = true)] private UICardInfoDescription? m_DetailLinkPrefab;

    /// <summary>How much room it would like to have.</summary>
    internal float ContentHeight => ((UiNode)m_DetailLinkRoot.Parent!).Size.Y;

    /// <summary>A card of the card page, at the level of a kind of match.</summary>
    public virtual void Reset(UICard view, MatchType type)
    {
        var card = view.cardData!;
        var isFixed = HasFixedLevels(type);
        var level = isFixed ? QXCard.GetCompetitionRulesCardLV(card) : view.level;
        m_CardVisual.Assign(view, level);
        RebuildDetail(card, level, canUpgrade: !isFixed && view.CanEvolute);
        ClearTag();
        if (view.isLimit)
            AddTag(KSGlobalString.CARD_CONSTELLATION_LEGEND);
        else
        {
            AddTag(KSGameTools.Rarity2String((KSGlobalEnum.CARD_RARITY)card.Rarity));
            AddTag(RaceOf(card, KSGlobalString.CARD_RACE_ORC));
        }
        AddKind(card);
    }

    /// <summary>A card as such.</summary>
    public virtual void ResetRAW(AutoGen.Card card, int level)
    {
        m_CardVisual.Assign(card, level);
        RebuildDetail(card, level, canUpgrade: false);
        ClearTag();
        AddTag(RaceOf(card, KSGlobalString.CARD_RACE_COMMON));
        AddKind(card);
    }

    /// <summary>Kinds of matches in which all cards of a rarity have the same level.</summary>
    protected static bool HasFixedLevels(MatchType type) => type is MatchType.FixedCardLevelGame or MatchType.NonMatchGame;

    /// <summary>Name, description and figures; with <paramref name="canUpgrade"/> also what the next level brings.</summary>
    protected void RebuildDetail(AutoGen.Card card, int level, bool canUpgrade) => RebuildDetail(card, level, canUpgrade, [card.SerialNumber]);

    protected void ClearTag() => m_Tags?.Clear();

    protected void AddTag(int text) => AddTag(text == 0 ? "" : QXLocalization.Get(text));

    /// <summary>The kind of card, then what the presentation calls it.</summary>
    protected void AddType(AutoGen.Card card) => AddTag((KSGlobalEnum.CARD_TYPE)card.Type switch
    {
        KSGlobalEnum.CARD_TYPE.CORE => KSGlobalString.CARD_TYPE_CORE,
        KSGlobalEnum.CARD_TYPE.BUILDING => KSGlobalString.CARD_TYPE_BUILDING,
        KSGlobalEnum.CARD_TYPE.ARMY => KSGlobalString.CARD_TYPE_ARMY,
        KSGlobalEnum.CARD_TYPE.RACE_SKILL => KSGlobalString.CARD_TYPE_RACE_SKILL,
        KSGlobalEnum.CARD_TYPE.COMMON_SKILL => KSGlobalString.CARD_TYPE_COMMON_SKILL,
        _ => 0,
    });

    protected void AddTagsFromAssetID(int card)
    {
        foreach (var tag in QXAssets.GetCard(card).tagList)
            AddTag(tag.TagID);
    }

    private void AddKind(AutoGen.Card card)
    {
        AddType(card);
        AddTag((KSGlobalEnum.CARD_DEPLOY_RULE)card.DeployRule switch
        {
            KSGlobalEnum.CARD_DEPLOY_RULE.FULL_FEILD => KSGlobalString.CARD_DEPLOY_RULE_FULL_FEILD,
            KSGlobalEnum.CARD_DEPLOY_RULE.DEVIL_ARMY => KSGlobalString.CARD_DEPLOY_RULE_DEVIL_ARMY,
            _ => 0,
        });
        AddTagsFromAssetID(card.SerialNumber);
    }

    private void AddTag(string text) => m_Tags?.Add(text);

    private static int RaceOf(AutoGen.Card card, int neutral) => (KSGlobalEnum.CARD_RACE)card.Race switch
    {
        KSGlobalEnum.CARD_RACE.ORC => neutral,
        KSGlobalEnum.CARD_RACE.HUMAN => KSGlobalString.CARD_RACE_HUMAN,
        KSGlobalEnum.CARD_RACE.DEVIL => KSGlobalString.CARD_RACE_DEVIL,
        KSGlobalEnum.CARD_RACE.FUSION => KSGlobalString.CARD_RACE_FUSION,
        _ => 0,
    };

    /// <param name="card">The card.</param>
    /// <param name="level">Its level.</param>
    /// <param name="canUpgrade">Tells the gains of the next level.</param>
    /// <param name="told">The cards that the page tells of already: another link to one of them leads nowhere.</param>
    private void RebuildDetail(AutoGen.Card card, int level, bool canUpgrade, HashSet<int> told)
    {
        m_DetailRoot.DestroyChildren();
        m_DetailLinkRoot.DestroyChildren();
        if (QXModuleManager.Assets is not { } collection)
            return;
        var art = collection.GetCard(card.SerialNumber);
        (m_NameText.Text, m_Description.Text) = (art.name, art.description);
        foreach (var row in art.infoList)
        {
            if (!row.HasPresent(QXCard.Info.Present.Detail))
                continue;
            var text = QXCard.Attribute2Str(row, row.GetValue(collection, card, level));
            if (canUpgrade)
            {
                row.GetNextDifferenceValue(collection, art.Rarity, level, out var more);
                if (more != 0)
                    text += Text.Format(Gain, more > 0 ? "+" : "", QXCard.Attribute2Str(row, more));
            }
            var detail = m_DetailPrefab.Instantiate(m_DetailRoot);
            detail.Assign(row, text);
            if (row.valueType == QXCard.Info.Formula.LevelInterpreted && AutoGen.Card.Resolve(row.linkId) is { } linked && told.Add(row.linkId))
                detail.linkedTransform = AddLink(linked, row.getLevelInterpreted(collection, card, level), canUpgrade, told);
        }
    }

    private UiNode? AddLink(AutoGen.Card linked, int level, bool canUpgrade, HashSet<int> told)
    {
        if (m_DetailLinkPrefab is not { } prefab)
            return null;
        var block = prefab.Instantiate(m_DetailLinkRoot);
        block.m_DetailLinkPrefab = prefab;
        block.m_CardVisual.Assign(linked, level);
        block.RebuildDetail(linked, level, canUpgrade, told);
        block.ClearTag();
        block.AddTagsFromAssetID(linked.SerialNumber);
        return (UiNode)block.Node;
    }
}
