using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>What a match brought. The server pays by the same rules, from the account as it still stands here.</summary>
public sealed class UIBattleReward : UIBattleRewardList
{
    /// <summary>False when there is nothing: only live matches that the user plays bring something.</summary>
    public bool Refresh()
    {
        Clear();
        var data = QXBattleData.Instance;
        if (!data.IsMatch) return false;
        if (data.MainGoal > data.RivalGoal && data.MatchType is MatchType.ProtectedNormalGame or MatchType.NormalGame or MatchType.NormalGame2v2)
        {
            AddChest();
            if (GoldOfVictory() is var gold and > 0) Add(KSSpriteManager.GetSprite("ShopGold1"), $"+{gold}");
        }
        foreach (var (id, count) in data.DropResult.Drop2Num)
            if (id.Category == AutoGen.ChestConfig.Category) AddChest();
            else TryAddMaterial(id, count);
        return !IsEmpty;
    }

    private static int GoldOfVictory()
    {
        var gold = KSArenaConfigDataCenter.GetResource(QXClient.Account?.Trophy ?? 0);
        return KSSubscriptionDataCenter.GetContent(AutoGen.ESubscriptionContent.BattleWin, checkExpire: true) is { } more
            && RecordTexts.TryNumber(more.Value2, out var extra) ? gold + extra : gold;
    }

    private void AddChest()
    {
        if (KSChestConfigDataCenter.GetCurrentChest() is { } chest)
            Add(KSGameTools.Chest2Sprite(chest.Type), QXLocalization.Get(chest.NameID));
    }
}
