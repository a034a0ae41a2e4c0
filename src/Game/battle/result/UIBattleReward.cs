using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Quorvex.Game;

/// <summary>What a match brought: the chest and gold of a win.</summary>
public sealed class UIBattleReward : Component
{
    [Slot] private UiNode m_RewardLayoutRoot;
    [Slot] private UIBattleRewardItem m_Item;

    /// <summary>False when there is nothing: only live matches that the user plays bring something.</summary>
    public bool Refresh()
    {
        foreach (var item in m_RewardLayoutRoot.Children.ToArray())
            item.Destroy();
        var data = QXBattle.Data;
        if (!data.IsMatch)
            return false;
        if (data.MainGoal > data.RivalGoal && data.MatchType is MatchType.ProtectedNormalGame or MatchType.NormalGame or MatchType.NormalGame2v2)
        {
            AddChest();
            if (KSArenaConfigDataCenter.GetResource(data.LocalPlayer.Trophy) is var gold and > 0)
                Add(Assets.Sprite("icons/coins"), $"+{gold}");
        }
        return m_RewardLayoutRoot.Children.Count > 0;
    }

    private void AddChest()
    {
        if (KSChestConfigDataCenter.GetCurrentChest() is { } chest)
            Add(Assets.Sprite("chests/closed.chest-wood"), QXLocalization.Get(chest.NameID));
    }

    private void Add(Sprite? picture, string text)
    {
        var item = m_Item.Instantiate(m_RewardLayoutRoot);
        item.Picture = picture;
        item.SetLabel(null, text);
    }
}
