using AutoGen;

namespace Quorvex.Game;

/// <summary>A page of tasks of one kind: those with a reward first, finished ones last.</summary>
public abstract class UITaskTab : Component
{
    [Slot] private UIRowList _Controller;

    protected abstract EAchievementType Kind { get; }

    protected List<AchievementEntity> Entities { get; private set; } = [];

    /// <summary>Shows the tasks as the account has them now.</summary>
    public virtual void Assign()
    {
        List<AchievementEntity> tasks =
        [
            .. (QXClient.Account?.Achievements ?? []).Select(static id => AchievementEntity.Resolve(id.ID)).OfType<AchievementEntity>()
                .Where(task => Achievement.Resolve(task.Template)?.Type == Kind).OrderBy(Place),
        ];
        // The player may be reading further down.
        if (tasks.SequenceEqual(Entities))
        {
            _Controller.Refresh();
            return;
        }
        Entities = tasks;
        Show(_Controller);
    }

    protected abstract void Show(UIRowList list);

    /// <summary>By this they are sorted.</summary>
    protected virtual int Place(AchievementEntity task) => task.HasReward ? 0 : task.Done ? 3 : 2;

    protected override void OnPrepare() => this.Follow(Assign);
}
