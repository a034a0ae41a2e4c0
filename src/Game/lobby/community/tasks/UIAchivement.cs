using AutoGen;

namespace Quorvex.Game;

/// <summary>The goals.</summary>
public sealed class UIAchivement : UITaskTab
{
    protected override EAchievementType Kind => EAchievementType.Once;

    protected override void Show(UIRowList list) => list.Show(Entities, static (UIAchievementItem row, AchievementEntity task) => row.Assign(task));

    /// <summary>Open visits of pages come right behind what can be collected.</summary>
    protected override int Place(AchievementEntity task) => task is { HasReward: false, Done: false } && Achievement.Resolve(task.Template)?.Keyword
        is KSGlobalDefine.ACHIEVEMENT_FACEBOOK_LIKE or KSGlobalDefine.ACHIEVEMENT_TWITTER_FOLLOW ? 1 : base.Place(task);
}

/// <summary>A newcomer's first steps.</summary>
public sealed class UINewbie : UITaskTab
{
    protected override EAchievementType Kind => EAchievementType.Newbie;

    protected override void Show(UIRowList list) => list.Show(Entities, static (UINewbieItem row, AchievementEntity task) => row.Assign(task));
}
