namespace Quorvex.Game;

/// <summary>A task of the day. Its chest grows with the player's arena: the task names that of the first one.</summary>
public sealed class UIDailyItem : UITaskItem
{
    protected override int RewardChest => KSChestConfigDataCenter.GetArenaReward(TableData!.RewardID1, QXClient.Account?.Trophy ?? 0)?.SerialNumber ?? 0;
}

/// <summary>One of a newcomer's first steps.</summary>
public sealed class UINewbieItem : UITaskItem;
