using AutoGen;

namespace Quorvex.Server;

/// <summary>Tasks: the reward of a done one, and those that end outside the game.</summary>
public sealed partial class Session
{
    private Tasks Tasks => new(world, Me);

    private void NetAchievementReceiveReward(int number)
    {
        if (Tasks.Find(number) is not { } task) Refuse(ErrorCode.ERROR_ACHIEVEMENT_NOT_FOUND);
        else if (Tasks.Reward(task) is not { } chest) Refuse(ErrorCode.ERROR_ACHIEVEMENT_REWARD_NOT_FOUND);
        else
        {
            Learn(Tasks.Experience(task));
            Tasks.Advance(task);
            Show(Rewards.Open(chest));
            Down.NetAchievementReceiveRewardAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetFinishAchievement(int number)
    {
        var task = Tasks.Find(number);
        var keyword = task is null ? "" : Achievement.Resolve(task.Template)?.Keyword;
        if (task is null) Refuse(ErrorCode.ERROR_ACHIEVEMENT_NOT_FOUND);
        else if (keyword is not (KSGlobalDefine.ACHIEVEMENT_FACEBOOK_LIKE or KSGlobalDefine.ACHIEVEMENT_TWITTER_FOLLOW)) Refuse(ErrorCode.ERROR_ACHIEVEMENT_NOT_MATCH);
        else
        {
            if (!task.Done) Tasks.Finish(task);
            Down.NetFinishAchievementAck.Send(Net, ErrorCode.SUCCEED, number, Sync());
        }
    }
}
