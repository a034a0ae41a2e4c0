using AutoGen;

namespace Quorvex.Game;

/// <summary>Lists how likely a chest holds cards of each rarity. Any tap closes it.</summary>
[Window("CHANCE_OF_CHEST_POPWINDOW")]
public sealed class UIChanceOfChestPopupWindow : UIAnimatedTagWindow, IPointerClick
{
    /// <summary>From common to legendary.</summary>
    [Slot] private Label[] _Percent;

    public void Show(UiNode tagTo, ChestConfig chestConfig)
    {
        var chest = KSChestConfigDataCenter.GetChestConfig(chestConfig.ID);
        ReadOnlySpan<float> chances = [chest.NormalProb, chest.RareProb, chest.EpicProb, chest.LegendaryProb];
        for (var i = 0; i < _Percent.Length; i++)
        {
            // The rarer ones follow the common.
            _Percent[i].Text = QXLocalization.Get(KSGlobalString.CHEST_ODDS_COMMON + i, chances[i]);
            _Percent[i].Node.Active = chances[i] > 0;
        }
        Show(tagTo);
    }

    public void OnPointerClick(PointerEvent pointer) => Close();
}
