using AutoGen;

namespace Quorvex.Game;

/// <summary>Lists what a watched video has brought.</summary>
[Window("AD_REWARD_WINDOW")]
public sealed class UIADRewardWindow : UIAnimatedWindow
{
    [Slot] private UIBattleRewardItem m_RewardItemPrefab;
    [Slot] private Node m_RewardItemRoot;

    /// <summary>The chest is worth a look of its own.</summary>
    public bool ShowChestOpen { get; private set; }

    public void ShowReward(IReadOnlyList<PreviewAdReward> previewAdRewards, IReadOnlyList<UIReward.Data> chestResult)
    {
        ShowChestOpen = false;
        ClearRewardItem();
        foreach (var reward in previewAdRewards)
        {
            if (reward.Category == ArenaToChest.Category)
                ShowChestOpen = ArenaToChest.Resolve(reward.ID) is { ChestShow: not 0 };
            else if (reward.Category == Resources.Category || reward.Category == Item.Category || reward.Category == Card.Category)
                Add(new(reward.Category, reward.ID), reward.Amount);
            else
                Log.Error($"Unexpected category {reward.Category} detected");
        }
        foreach (var reward in chestResult)
            Add(reward.What, reward.Num);
        Show();
    }

    private void ClearRewardItem()
    {
        foreach (var item in m_RewardItemRoot.Children.ToArray())
            item.Destroy();
    }

    private void Add(CoreID what, int count)
    {
        var item = m_RewardItemPrefab.Instantiate(m_RewardItemRoot);
        item.Picture.Show(what);
        item.SetLabel(null, Text.Of($"+{count:N0}"));
    }
}
