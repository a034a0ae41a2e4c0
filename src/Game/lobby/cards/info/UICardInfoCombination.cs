namespace Quorvex.Game;

/// <summary>Two cards that go well together, and why.</summary>
public sealed class UICardInfoCombination : Component
{
    [Slot] private GoodsPicture[] m_Units;
    [Slot] private Label[] m_NameTexts;
    [Slot] private Label m_DescriptionText;

    public void ResetContent(QXCard card, QXCard.Combination combination)
    {
        var pair = (QXCard[])[card, QXAssets.GetCard(combination.AssetID)];
        for (var i = 0; i < pair.Length; i++)
        {
            m_Units[i].Show(new CoreID(AutoGen.Card.Category, pair[i].ID));
            m_NameTexts[i].Text = pair[i].name;
        }
        m_DescriptionText.Text = QXLocalization.Get(combination.DescriptionID);
    }
}
