using System.Globalization;
using AutoGen;

namespace Quorvex.Game;

/// <summary>What a video would bring after a victory, and how long the offer still stands.</summary>
public sealed class UIBattleAdReward : UIBattleRewardList
{
    [Slot] private Label m_RemainTime;

    /// <summary>Which number of a chest tells how much there is.</summary>
    private enum NumberType { None, Card, Resource, Stone, Chip }

    public void SetRemainTime(int time) => m_RemainTime.Text = QXLocalization.Get(KSGlobalString.AD_REMAIN_TIME, time);

    public void ShowADReward(IReadOnlyList<QXAdRewardResult> rewards)
    {
        Clear();
        foreach (var reward in rewards)
            if (reward.CID.Category == ArenaToChest.Category) AddChest(ArenaToChest.Resolve(reward.CID.ID));
            else if (reward.CID.Category == Card.Category) Add(reward.CID, $"+{reward.Number}");
            else if (!TryAddMaterial(reward.CID, reward.Number)) Log.Error($"Unexpected category {reward.CID.Category} detected");
    }

    private static string GetAmountString(NumberType type, ChestConfig chest)
    {
        switch (type)
        {
            case NumberType.None: return "";
            case NumberType.Card: return chest.Total.ToString(CultureInfo.InvariantCulture);
            case NumberType.Resource: return Span(chest.Resource.Split(','));
            case NumberType.Stone: return Span(chest.StoneNum.Split(','));
            case NumberType.Chip when RecordTexts.TryNumber(chest.ChipNum, out _): return chest.ChipNum;
            case NumberType.Chip: return Span([.. RecordTexts.Json(chest, chest.ChipNum).Members().Select(weight => weight.Name)]);
            default:
                Log.Error($"Unexpected number type {type}");
                return "";
        }
    }

    private static string Span(string[] numbers) =>
        numbers.Length == 0 ? "" : numbers[0] == numbers[^1] ? numbers[0] : $"{numbers[0]}~{numbers[^1]}";

    /// <summary>The chest that the row names for the player's arena.</summary>
    private void AddChest(ArenaToChest? row)
    {
        if (row is null) return;
        var arena = KSArenaConfigDataCenter.GetArena(QXClient.Account?.Trophy ?? 0);
        var amount = row.getAttribute($"Arena_{arena}").ToCoreIDs() is [var first, ..] && ChestConfig.Resolve(first.ID) is { } chest
            ? GetAmountString((NumberType)row.NumberType, chest) : "";
        Add(KSSpriteManager.GetSprite(row.Icon), amount.Length > 0 ? $"+{amount}" : "");
    }
}
