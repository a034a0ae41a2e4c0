namespace Quorvex.Game;

/// <summary>Tells what a chest holds, beside the place where the chest is seen.</summary>
[Window("ARENACHESTINFO_POPWINDOW")]
public sealed class UIArenaChestPopupWindow : UIAnimatedTagWindow, IPointerClick
{
    [Slot] private Image m_ChestImgae;
    [Slot] private Label m_NameText, m_ResourceText, m_CardCountText, m_RareCountText, m_ChanceOfLabel;

    /// <summary>What is promised, and what is said where nothing is.</summary>
    [Slot] private Node m_GuaranteedObject, m_NoGuaranteedObject;

    public void Show(UiNode tagTo, AutoGen.ChestConfig chestConfig)
    {
        Assign(chestConfig);
        Show(tagTo);
    }

    public void ResetImage(Sprite? sprite) => m_ChestImgae.Sprite = sprite;

    public void OnPointerClick(PointerEvent pointer) => Close();

    private void Assign(AutoGen.ChestConfig chest)
    {
        var content = KSChestConfigDataCenter.GetChestConfig(chest.ID);
        m_NameText.Text = QXLocalization.Get(chest.NameID);
        m_ResourceText.Text = content.ResourceMax > 0 ? Text.Of($"{content.ResourceMin:N0} - {content.ResourceMax:N0}") : Text.Of($"{content.ResourceMin:N0}");
        m_CardCountText.Text = $"x{content.Total}";
        m_ChestImgae.Sprite = KSGameTools.Chest2Sprite(chest.Type);
        m_RareCountText.Text = KSGameTools.ContainsAtLeast(chest.SerialNumber);
        m_GuaranteedObject.Active = content.Rare > 0 || content.Epic > 0 || content.Legendary > 0 || content.Material > 0;
        m_NoGuaranteedObject.Active = !m_GuaranteedObject.Active;
        m_ChanceOfLabel.Text = Chance(KSGlobalString.CHEST_CHANCE_COMMON, content.NormalProb) + Chance(KSGlobalString.CHEST_CHANCE_RARE, content.RareProb)
            + Chance(KSGlobalString.CHEST_CHANCE_EPIC, content.EpicProb) + Chance(KSGlobalString.CHEST_CHANCE_LEGENDARY, content.LegendaryProb);
    }

    private static string Chance(int format, float percent) => QXLocalization.Get(format, percent);
}
