using AutoGen;

namespace Quorvex.Game;

/// <summary>Tells, over everything, when the player has reached a level of a goal. Those that this device has told of are kept on it.</summary>
public sealed class KSAchievementNotifier : Component
{
    private bool isWaiting;

    protected override void OnCreate() => QXNotification.Instance?.OnEVTNotify.Add(change => isWaiting |= change.Kind == ENotifyID.Achievement);

    protected override void OnFrame()
    {
        // A chest shall show its cards before a goal tells of them.
        if (!isWaiting || UILobby.Instance is { IsRevealing: true })
            return;
        isWaiting = false;
        UpdateAchievement();
    }

    private static void UpdateAchievement()
    {
        KSDataCache.TryPopCache<Dictionary<int, int>>(KSGlobalDefine.PLAYERPREFS_ACHIEVEMENT_NOTIFICATION, out var told);
        told ??= [];
        foreach (var id in QXClient.Account?.Achievements ?? [])
        {
            if (AchievementEntity.Resolve(id.ID) is not { } task || Achievement.Resolve(task.Template) is not { Type: EAchievementType.Once } kind)
                continue;
            var reached = task.Level - (task.HasReward || task.Done ? 0 : 1);
            // What was reached before the device first saw the goal is no news, nor what another account has reached.
            for (var level = told.GetValueOrDefault(task.Template, reached) + 1; level <= reached; level++)
                Tell(kind, level);
            told[task.Template] = reached;
        }
        KSDataCache.WriteCache(KSGlobalDefine.PLAYERPREFS_ACHIEVEMENT_NOTIFICATION, told);
    }

    private static void Tell(Achievement kind, int level)
    {
        var description = QXLocalization.Get(kind.DescriptionID![0].ID, kind.getAttribute($"Level{level}").ToInt32());
        var message = $"{QXLocalization.Get(KSGlobalString.ACHIEVEMENT_COMPLETE)} {description}";
        KSInGameMsgCenter.Enqueue(new KSInGameMsgCenter.CInGameMsgMsg { Type = EInGameMsgType.Message, Msg = message });
    }
}
