/*
 * Hands out gifts from the login calendars, finished seasons, the fortune wheel and rewarded
 * videos. The handlers check that something is due, mark it as taken or take its price, and then
 * open the chest or give the goods. That order matters because the answers carry a Sync, which has
 * to show the gift as used. Chests go through Show, except those of the wheel, whose contents
 * travel in its own answer.
 */
using AutoGen;

namespace Quorvex.Server;

/// <summary>What is given away: calendars, seasons, the wheel and watched videos.</summary>
public sealed partial class Session
{
    private const int TurnsAtOnce = 10;

    private void NetGetLoginReward(bool isNewbie)
    {
        var isDue = isNewbie
            ? KSLoginRewardDataCenter.IsCurrentlyHasNewbieLoginReward(Me.Account)
            : KSLoginRewardDataCenter.IsCurrentlyHasRepeatLoginReward(Me.Account);
        // One day is asked for, so the pattern wants a cycle of exactly one gift. Anything else is
        // refused like a gift already received.
        if (!isDue || KSLoginRewardDataCenter.GetCurrentInfo(1, isNewbie, Me.Account) is not { CurrentCycle: [{ } gift] })
        {
            Refuse(ErrorCode.ERROR_ALREADY_GOT_LOGINREWARD);
            return;
        }
        var account = Me.Account;
        // Marked before either way of giving below. The two calendars have separate fields, so one
        // does not use up the other.
        if (isNewbie) (account.LoginRewardReceived_newbie, account.LoginRewardCount_newbie) = (true, account.LoginRewardCount_newbie + 1);
        else (account.LoginRewardReceived, account.LoginRewardCount) = (true, account.LoginRewardCount + 1);

        // The chest depends on the player's trophies. Where none is found, the gift goes on to the
        // goods below.
        if (gift is { ChestCount: > 0, Chest: [var first, ..] } && KSChestConfigDataCenter.GetArenaReward(first.ID, account.Trophy) is { } chest)
        {
            Show(Rewards.Open(chest, gift.ChestCount));
            // An opened chest counts as the answer to this request in Answers.Ends, so no second
            // one follows.
            return;
        }
        // A kind is skipped when its count is 0 or its list is null or empty; otherwise the first
        // ID is the one given.
        foreach (var (what, count) in new[]
            { (gift.Card, gift.CardCount), (gift.Item, gift.ItemCount), (gift.Resources, gift.ResourcesCount) })
            if (count > 0 && what is [var id, ..]) Rewards.Give(id, count);
        Down.NetGetLoginRewardAck.Send(Net, ErrorCode.SUCCEED, Sync());
    }

    private void NetSeasonRenew() => Down.NetSeasonRenewAck.Send(Net, ErrorCode.SUCCEED, Sync());

    private void NetSeasonReward(ESeasonRewardType type, int chooseIdx)
    {
        var account = Me.Account;
        var isChoice = type == ESeasonRewardType.Choose;
        var offered = (isChoice ? account.SeasonChooseReward : account.SeasonReward) ?? [];
        // ElementAtOrDefault keeps a chooseIdx outside the list from throwing. Rewards without a
        // choice use the first entry.
        if (offered.Length == 0 || ChestConfig.Resolve(offered.ElementAtOrDefault(isChoice ? chooseIdx : 0).ID) is not { } chest)
        {
            Refuse(ErrorCode.ERROR_CHEST_NOT_FOUND);
            return;
        }
        // The whole offer is emptied, so choosing one chest gives up the others.
        if (isChoice) account.SeasonChooseReward = [];
        else account.SeasonReward = [];
        Show(Rewards.Open(chest));
        Down.NetSeasonRewardAck.Send(Net, ErrorCode.SUCCEED, Sync());
    }

    private void NetFortuneWheelExec(EFortuneWheelType type)
    {
        var turns = type == EFortuneWheelType.Multiple ? TurnsAtOnce : 1;
        if (KSArenaConfigDataCenter.GetWheel(Me.Account.Trophy) is not { } wheel)
        {
            Refuse(ErrorCode.ERROR_FORTUNEWHEEL_ARENA);
            return;
        }
        // All turns are paid together: at 2 tickets a turn, ten turns need 20, and with 19 none is
        // played.
        if (Me.Account.Tickets < wheel.TicketNumber * turns)
        {
            Refuse(ErrorCode.ERROR_FORTUNEWHEEL_COST);
            return;
        }
        Me.Account.Tickets -= wheel.TicketNumber * turns;
        var luck = Rewards.NewLuck();
        // Slots count from 1, as the names of the wheel's columns do; Prize uses the same number
        // to find the reward.
        var chances = Enumerable.Range(1, KSArenaConfigDataCenter.WheelSlots).Select(slot => (slot, wheel.getAttribute($"Probability{slot}").ToInt32())).ToList();
        // ToList opens the chests now. A lazy sequence would open them only when the answer is
        // written, after its Sync had been made.
        var prizes = Enumerable.Range(0, turns).Select(_ => Prize(wheel, luck.Weighted(chances))).ToList();
        Down.NetFortuneWheelExecAck.Send(Net, ErrorCode.SUCCEED, prizes, Sync());
    }

    private KSFortuneWheelResult Prize(FortuneWheel wheel, int slot)
    {
        // Opened without Show, so the wheel sends no chest message and does not count for the
        // chest task. Each slot that can be drawn must name a chest that exists.
        var chest = Rewards.Open(ChestConfig.Resolve(wheel.getAttribute($"Reward{slot}").ToCoreIDs()![0].ID)!);
        return new()
        {
            ChestID = chest.ID,
            Resource = chest.Goods.Gold,
            Stone = chest.Goods.Diamonds,
            ChipInfo = chest.Goods.Chips,
            MaterialInfo = chest.Goods.Materials,
            CardInfo = chest.Goods.Cards,
        };
    }

    private void NetQueryAdRewards(int account, int rewardType)
    {
        if (account != Me.ID)
        {
            Refuse(ErrorCode.ERROR_UNAUTHORIZED);
            return;
        }
        // Asking just shows the offer and leaves it in place; without one, the list is empty and
        // the code still SUCCEED.
        List<QXAdRewardResult> rewards = new Bonus(world, Me).Offer is { } offer ? [new() { CID = offer.Shown.ID, Number = 1 }] : [];
        Down.NetQueryAdRewardsAck.Send(Net, ErrorCode.SUCCEED, new() { RewardType = rewardType, Rewards = rewards });
    }

    private void NetFinishRewardedVideoAd(ESaveForAdsType after)
    {
        // TryTake comes second, so that a video watched for another purpose does not use up the
        // bonus.
        if (after != ESaveForAdsType.ESFAT_WIN || new Bonus(world, Me).TryTake() is not { } bonus)
        {
            Refuse(ErrorCode.ERROR_ALREADY_REACHED_LIMITED);
            return;
        }
        Show(bonus);
        Down.NetFinishRewardedVideoAdAck.Send(Net, ErrorCode.SUCCEED, Sync());
    }
}
