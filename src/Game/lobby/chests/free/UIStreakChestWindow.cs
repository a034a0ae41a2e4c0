using AutoGen;

namespace Quorvex.Game;

/// <summary>Tells of the chest for wins in a row, and gives it once they are won.</summary>
[Window("STREAKCHESTTIP_WINDOW")]
public sealed class UIStreakChestWindow : UIGenericWindow
{
    [Slot] private Node m_TipObject, m_GetRewardObject;
    [Slot] private ChestPrefab m_ChestTipImage, m_ChestRewardImage;
    [Slot] private Sound m_TipChip, m_RewardChip;
    [Slot] private float m_DelayTime = 0.5f;

    /// <summary>The chest of the player's arena.</summary>
    internal static ChestConfig? ChestOfArena =>
        ChestConfig.Resolve(KSGameConfigDataCenter.GConfig.StreakWinChestStart + KSArenaConfigDataCenter.GetArena(QXClient.Account?.Trophy ?? 0));

    public new void Show()
    {
        var isReward = QXClient.Account is { StreakChest: not 0 };
        (m_TipObject.Active, m_GetRewardObject.Active) = (!isReward, isReward);
        m_ChestTipImage.ChestType = m_ChestRewardImage.ChestType = ChestOfArena?.Type ?? 0;
        if (!isReward)
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_HAS_STREAK_TIP, 1);
        Call(m_DelayTime, () => KSAudioManager.Instance?.PlaySound(isReward ? m_RewardChip : m_TipChip));
        base.Show();
    }

    /// <summary>Takes the chest, as soon as the lobby has time for it.</summary>
    public void OnConfirmClicked()
    {
        if (UILobby.Instance?.OpenStreakChest() == true)
            Close();
    }

    public void OnCheckClicked()
    {
        if (ChestOfArena is { } chest)
            UILobby.Instance?.PopupArenaChestInfo((UiNode)m_ChestTipImage.Node, chest);
    }
}
