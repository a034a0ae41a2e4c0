using AutoGen;

namespace Quorvex.Game;

/// <summary>A task of the day. Its chest grows with the player's arena: the task names that of the first one.</summary>
public sealed class UIDailyItem : UITaskItem
{
    /// <summary>Pieces of a card or star sign that the chest holds beside everything else.</summary>
    [Slot] private GoodsPicture _ZodiacChipImg;
    [Slot] private Label _ZodiacChipValue;

    protected override int RewardChest => KSChestConfigDataCenter.GetArenaReward(TableData!.RewardID1, QXClient.Account?.Trophy ?? 0)?.SerialNumber ?? 0;

    protected override void Fill(AchievementEntity entity, Achievement kind)
    {
        base.Fill(entity, kind);
        var extends = RewardChest == 0 ? null : KSChestConfigDataCenter.GetChestExtends(RewardChest);
        var pieces = (extends?.ChipContent ?? extends?.ZodiacContent)?.ID ?? CoreID.Empty;
        _ZodiacChipImg.Node.Active = pieces != CoreID.Empty;
        if (!_ZodiacChipImg.Node.Active)
            return;
        _ZodiacChipImg.Show(pieces);
        _ZodiacChipValue.Text = KSChestConfigDataCenter.GetChestChipNumRange(RewardChest) is [var from, var to] ? KSGameTools.Count2String(from, to) : "";
    }
}

/// <summary>One of a newcomer's first steps.</summary>
public sealed class UINewbieItem : UITaskItem;
