/*
 * Runs the chests in the player's slots, the daily free and crown chests, and those of tutorial
 * and winning streak. NetUnlockChest sorts requests by mode: daily chests need no slot, the rest
 * go through Unlock to the method of their mode. UnlockDate holds the whole state of a chest in a
 * slot, and the three helpers at the end read it. Whatever is opened passes through Rewards.Open
 * and then Show, which sends the contents.
 */
using AutoGen;

namespace Quorvex.Server;

/// <summary>Chests in the slots, and those that come by themselves.</summary>
public sealed partial class Session
{
    /// <summary>
    /// Made anew at each use, so nothing kept in the object itself lasts from one call to the next.
    /// </summary>
    private Rewards Rewards => new(world, Me);

    private void NetGetChestInfo() => Down.NetGetChestInfoAck.Send(Net, ErrorCode.SUCCEED, Sync());

    private void NetUnlockChest(int chestID, EChestUnlockMode mode)
    {
        // The two daily modes are asked first because they do not look at chestID.
        if (mode == EChestUnlockMode.DailyFreeOpen) OpenFreeChest();
        else if (mode == EChestUnlockMode.DailyCrownOpen) OpenCrownChest();
        else if (Slot(chestID) is { } chest) Unlock(chest, mode);
        else Refuse(ErrorCode.ERROR_CHEST_NOT_FOUND);
    }

    /// <summary>A watched video shortens the wait.</summary>
    private void NetSpeedUpUnlockChest(int chestID, EChestSpeedUpMode mode)
    {
        if (Slot(chestID) is not { } chest) Refuse(ErrorCode.ERROR_CHEST_NOT_FOUND);
        else if (mode != EChestSpeedUpMode.WATCHING_AD || !Rules.ADAvailable || !IsCounting(chest))
            Refuse(ErrorCode.ERROR_SPEEDUP_CHEST_UNLOCK_MODE);
        else if (chest.ADUnlockTimes >= KindOf(chest).ADUnlockNum) Refuse(ErrorCode.ERROR_SPEEDUP_TIMES_NOT_ENOUGH);
        else
        {
            chest.ADUnlockTimes++;
            // The date may fall to now or earlier. The chest is then finished but stays in its
            // slot until the client asks to open it.
            chest.UnlockDate -= KindOf(chest).ADUnlockSecs;
            Down.NetSpeedUpUnlockChestAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    /// <summary>The tutorial asks whenever it shows the step: the player gets the chest once.</summary>
    private void NetTutorialChest(int chestID)
    {
        // The record is a list with commas, such as 3,12. It is split before the search, because a
        // plain text search would find 1 in 12.
        var given = Me.Account.TutorialRecord;
        // TryKeep stands last because it puts the chest into a slot; the checks before it must
        // have passed by then.
        if (chestID < 1 || ChestConfig.Resolve(chestID) is not { IsTutorial: true } kind) Refuse(ErrorCode.ERROR_CHEST_NOT_FOUND);
        else if (given.Split(',').Contains($"{chestID}")) Refuse(ErrorCode.ERROR_CHEST_ALREADY_RECEIVED);
        else if (Rewards.TryKeep(kind) is not { } chest) Refuse(ErrorCode.ERROR_CHEST_SPACE_NOT_ENOUGH);
        else
        {
            chest.UnlockDate = (int)Now; // a tap opens it
            Me.Account.TutorialRecord = given.Length == 0 ? $"{chestID}" : $"{given},{chestID}";
            Down.NetTutorialChestAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetOpenStreakWinChest(int chestID)
    {
        // The account says which chest is due, not the request.
        if (ChestConfig.Resolve(Me.Account.StreakChest) is not { } kind)
        {
            Refuse(ErrorCode.ERROR_CHEST_NOT_FOUND);
            return;
        }
        Me.Account.StreakChest = 0;
        Show(Rewards.Open(kind));
        // Show has already sent the contents, but in Answers.Ends an opened chest ends just
        // NetUnlockChest and NetGetLoginReward. This request needs its own answer as well.
        Down.NetOpenStreakWinChestAck.Send(Net, ErrorCode.SUCCEED, Sync());
    }

    private void Unlock(ChestEntity chest, EChestUnlockMode mode)
    {
        switch (mode)
        {
            case EChestUnlockMode.StartCountdown: StartCountdown(chest); break;
            case EChestUnlockMode.PayToOpen: PayToOpen(chest); break;
            case EChestUnlockMode.SubscriptionSpeedUp: SpeedUpAsSubscriber(chest); break;
            // A chest that is not finished fails the guard and falls to the next case, so these
            // two must keep their order.
            case EChestUnlockMode.NormalOpen when IsFinished(chest): OpenSlot(chest); break;
            case EChestUnlockMode.NormalOpen: Refuse(ErrorCode.ERROR_CHEST_LOCKED); break;
            default: Refuse(ErrorCode.ERROR_CHEST_UNLOCK_MODE); break;
        }
    }

    private void StartCountdown(ChestEntity chest)
    {
        if (IsFinished(chest)) Refuse(ErrorCode.ERROR_THIS_CHEST_COUNTDOWN_DONE);
        else if (IsCounting(chest)) Refuse(ErrorCode.ERROR_THIS_CHEST_COUNTDOWN_ONGOING);
        else if (Me.Held<ChestEntity>(Me.Account.ChestList).Any(IsCounting)) Refuse(ErrorCode.ERROR_OTHER_CHEST_COUNTDOWN_ONGOING);
        else
        {
            chest.UnlockDate = (int)Now + KindOf(chest).UnlockSecs;
            Down.NetUnlockChestAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    private void PayToOpen(ChestEntity chest)
    {
        // The price depends on the seconds still to wait: none for a finished chest, the whole
        // time for one not started. With 3,600 in all and a date 600 ahead, 600 are paid for. A
        // negative price means that this cannot be bought.
        var left = IsFinished(chest) ? 0 : IsCounting(chest) ? chest.UnlockDate - (int)Now : KindOf(chest).UnlockSecs;
        var price = KSChestConfigDataCenter.GetSpeedUpCost(left);
        if (price < 0) Refuse(ErrorCode.ERROR_CHEST_UNLOCK_MODE);
        else if (!Rewards.TryPayDiamonds(price)) Refuse(ErrorCode.ERROR_NOT_ENOUGH_DIAMOND_TO_UNLOCK);
        else OpenSlot(chest);
    }

    private void SpeedUpAsSubscriber(ChestEntity chest)
    {
        // Asked before TryUse, so that the subscriber's benefit is not used on a chest that is not
        // counting.
        if (!IsCounting(chest)) Refuse(ErrorCode.ERROR_CHEST_LOCKED);
        else if (Subscriptions.TryUse(Me, ESubscriptionContent.ChestSpeedUp) is not { } seconds)
            Refuse(ErrorCode.ERROR_CHEST_UNLOCK_MODE);
        else
        {
            chest.UnlockDate -= seconds;
            // Either branch answers once: OpenSlot by way of Show, the other with the plain
            // answer.
            if (IsFinished(chest)) OpenSlot(chest);
            else Down.NetUnlockChestAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    private void OpenSlot(ChestEntity chest)
    {
        var kind = KindOf(chest);
        // The slot is marked empty rather than cut out, so the other chests keep their places.
        // This happens before Show, whose Sync must already carry the emptied slot.
        Me.Account.ChestList =
            Array.ConvertAll(Me.Account.ChestList!, id => id == chest.ID ? KSChestConfigDataCenter.EmptySlot : id);
        world.Changes.Remove(chest);
        Show(Rewards.Open(kind));
    }

    /// <summary>They gather while nobody comes, up to a few.</summary>
    private void OpenFreeChest()
    {
        var each = KSChestConfigDataCenter.GetUnlockSecs(Rules.ChestDailyFreeType, Me.Account);
        if (each < 1 || KSChestConfigDataCenter.GetArenaChestConfig(Rules.ChestDailyFreeType, Me.Account) is not { } kind)
        {
            Refuse(ErrorCode.ERROR_CHEST_NOT_FOUND);
            return;
        }
        // Time beyond the maximum is lost. With 100 seconds each, at most 3, now 1000 and a start
        // of 200, since becomes 700. Opening moves the start to 800, then 900, then 1000, and a
        // fourth try is refused. Adding one period instead of writing the present time keeps the
        // remaining chests and the part of a period already waited.
        var since = Math.Max(Me.Account.ChestDailyFreeStartDate, (int)Now - (Rules.ChestDailyFreeCountMax * each));
        if (Now - since < each)
        {
            Refuse(ErrorCode.ERROR_DAILY_COOLDOWN_GOING);
            return;
        }
        Me.Account.ChestDailyFreeStartDate = since + each;
        Show(Rewards.Open(kind, extraDiamonds: Subscriptions.TryUse(Me, ESubscriptionContent.FreeChest)));
    }

    private void OpenCrownChest()
    {
        // The count doubles as a mark that today's chest is taken. The mark is tested first, so
        // that it is not read as a number of crowns.
        if (Me.Account.ChestDailyCrownCount == KSChestConfigDataCenter.CrownChestTaken) Refuse(ErrorCode.ERROR_DAILY_COOLDOWN_GOING);
        else if (Me.Account.ChestDailyCrownCount < KSChestConfigDataCenter.CrownChestReady) Refuse(ErrorCode.ERROR_NOT_ENOUGH_CROWN_COUNT);
        else if (KSChestConfigDataCenter.GetArenaChestConfig(Rules.ChestDailyCrownType, Me.Account) is not { } kind)
            Refuse(ErrorCode.ERROR_CHEST_NOT_FOUND);
        else
        {
            Me.Account.ChestDailyCrownCount = KSChestConfigDataCenter.CrownChestTaken;
            Me.Account.ChestDailyCrownRefreshDate = Days.Tomorrow(Now);
            Show(Rewards.Open(kind));
        }
    }

    /// <summary>
    /// Call this after the account's fields are set: the Sync in the answer is made here. It also
    /// counts the opened chest for the tasks.
    /// </summary>
    private void Show(OpenedChest chest)
    {
        Tasks.Count("chest");
        Down.NetOpenChestAck.Send(Net, ErrorCode.SUCCEED, chest.ID,
            chest.Goods.Gold, chest.Goods.Diamonds, 0, chest.Goods.Chips, chest.Goods.Materials, chest.Goods.Cards, chest.Benefits, Sync());
    }

    private ChestEntity? Slot(int chestID) =>
        Me.Held<ChestEntity>(Me.Account.ChestList).FirstOrDefault(chest => chest.SerialNumber == chestID);

    /// <summary>
    /// Relies on every kept chest having a template that the configuration knows.
    /// </summary>
    private static ChestConfig KindOf(ChestEntity chest) => ChestConfig.Resolve(chest.Template)!;
    /// <summary>
    /// A date of 0 means that no countdown has begun, so such a chest is neither finished nor
    /// counting. At exactly Now it is finished.
    /// </summary>
    private static bool IsFinished(ChestEntity chest) => chest.UnlockDate > 0 && chest.UnlockDate <= Now;
    private static bool IsCounting(ChestEntity chest) => chest.UnlockDate > Now;
}
