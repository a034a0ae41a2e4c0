using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The trophies won or lost.</summary>
public sealed class UIBattleTrohyReward : Component
{
    [Slot] private Label m_Text;

    public void Show()
    {
        var change = QXBattleData.Instance.TrophyDiff;
        m_Text.Text = change < 0 ? $"{change}" : $"+{change}";
        Node.Active = true;
    }
}
