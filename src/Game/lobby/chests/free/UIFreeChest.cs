namespace Quorvex.Game;

/// <summary>The chest that comes every few hours. Some of them gather while nobody opens them.</summary>
public sealed class UIFreeChest() : UIGiftChest(FREE_CHEST_TYPE, EChestUnlockMode.DailyFreeOpen)
{
    public const int FREE_CHEST_TYPE = 0;

    public override void Assign()
    {
        if (QXClient.Account is not { } account)
            return;
        // The player's arena may have none.
        var each = KSChestConfigDataCenter.GetUnlockSecs(FREE_CHEST_TYPE);
        var start = KSChestConfigDataCenter.ConvertTimestamp(account.ChestDailyFreeStartDate);
        var come = each > 0 ? (int)((Lookups.UtcNow - start).TotalSeconds / each) : 0;
        var ready = Math.Clamp(come, 0, KSGameConfigDataCenter.GConfig.ChestDailyFreeCountMax);
        Turn(ready);
        m_Count.Text = $"{ready}";
        m_Count.Node.Parent!.Active = ready > 1;
        _Time.Text = "";
        if (each > 0)
            m_Clock.Run(start.AddSeconds((come + 1.0) * each), Assign, TimeText);
    }

    private string TimeText(TimeSpan left) => HasReward ? QXLocalization.Get(KSGlobalString.OPEN)
        : QXLocalization.Get(KSGlobalString.WAITING_TIME, KSGameTools.TimeSpan2String(left));
}
