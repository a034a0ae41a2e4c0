using AutoGen;

namespace Quorvex.Game;

/// <summary>Presents a chest that the player gets; guides open it.</summary>
[Window("CHESTREWARD_WINDOW")]
public sealed class UIChestRewardWindow : UIGenericWindow
{
    private const double SoundDelay = 0.5;

    [Slot] private Label m_DescText;
    [Slot] private ChestPrefab m_ChestRewardImage;
    [Slot] private Sound m_RewardChip;

    /// <param name="chestID">The kind of chest.</param>
    /// <param name="titleID">The text above it; 0 for none.</param>
    /// <param name="descID">The text below it; 0 for none.</param>
    public void Show(int chestID, int titleID, int descID)
    {
        m_TitleText?.Text = QXLocalization.Get(titleID);
        m_DescText.Text = QXLocalization.Get(descID);
        m_ChestRewardImage.ChestType = ChestConfig.Resolve(chestID)?.Type ?? 0;
        Call(SoundDelay, () => KSAudioManager.Instance?.PlaySound(m_RewardChip));
        Show();
    }
}
