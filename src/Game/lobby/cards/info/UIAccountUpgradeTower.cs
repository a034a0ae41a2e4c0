using static Quorvex.Game.QXCard.Info;

namespace Quorvex.Game;

/// <summary>A race's core at the player's new level.</summary>
public sealed class UIAccountUpgradeTower : Component
{
    /// <summary>The core's card.</summary>
    [Slot] private int m_CardID;
    [Slot] private GoodsPicture m_Picture;
    [Slot] private UICardUpgradeAttribute _AttrHP, _AttrEffectDamage;

    public void Assign(int level)
    {
        if (QXModuleManager.Assets is not { } collection || AutoGen.Card.Resolve(m_CardID) is not { } card)
            return;
        m_Picture.Show(card.ID);
        var rows = collection.GetCard(m_CardID).infoList;
        Show(_AttrHP, Array.Find(rows, row => row.valueType == Formula.UnitHP));
        // What the obelisks bring counts more than their own blows.
        Show(_AttrEffectDamage, Array.Find(rows, BringsTroops) ?? Array.FindLast(rows, row => row.valueType == Formula.EffectDamage));

        static bool BringsTroops(QXCard.Info row) =>
            row.valueType == Formula.LevelInterpreted && AutoGen.Card.Resolve(row.linkId)?.Type == (int)KSGlobalEnum.CARD_TYPE.CORE;

        void Show(UICardUpgradeAttribute attribute, QXCard.Info? row)
        {
            attribute.Node.Active = row is not null;
            if (row is null)
                return;
            row.GetNextDifferenceValue(collection, (KSGlobalEnum.CARD_RARITY)card.Rarity, level - 1, out var gain);
            attribute.Assign(row, QXCard.Attribute2Str(row, row.GetValue(collection, card, level)), gain);
        }
    }
}
