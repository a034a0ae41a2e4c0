using AutoGen;

namespace Quorvex.Game;

/// <summary>Reports each level of an achievement that is done to the platform, one a second.</summary>
public sealed class KSPlatformAchievementManager : Component
{
    private const double Pause = 1;

    /// <summary>Stands in a list of identities for a level without one.</summary>
    private const string _EMPTY_MARK = "0";

    private readonly HashSet<string> complete = [];
    private readonly List<string> reportList = [];
    private bool isAuthenticated, isReporting;

    public static new bool IsActive => KSGameConfigDataCenter.GConfig.PlatformAchievementAvailable;

    /// <summary>The platform's name for a level, counted from 1; empty for none.</summary>
    public static string GetPlatformAchievementID(Achievement achievement, int level)
    {
        var ids = (QXClient.GetClientVariant() == "1" ? achievement.AndroidRZ : achievement.AndroidQX).Split(',');
        return level <= ids.Length && ids[level - 1] != _EMPTY_MARK ? ids[level - 1] : "";
    }

    protected override void OnCreate()
    {
        QXNotification.Instance?.OnEVTNotify.Add(OnEVTNotify);
        if (IsActive)
            Services.Achievements?.SignIn(OnSignedIn);
    }

    private void OnSignedIn(bool isKnown)
    {
        if (isKnown)
            Services.Achievements?.Load(known =>
            {
                complete.UnionWith(known);
                isAuthenticated = true;
                StartReport();
            });
    }

    private void OnEVTNotify((ENotifyID Kind, int Count) badge)
    {
        if (badge.Kind != ENotifyID.Achievement || !IsActive || QXClient.Account is not { } account)
            return;
        foreach (var id in account.Achievements ?? [])
            if (AchievementEntity.Resolve(id.ID) is { } entity && Achievement.Resolve(entity.Template) is { } achievement)
                for (var level = 1; level <= achievement.Total; level++)
                    if (level < entity.Level || (level == entity.Level && (entity.HasReward || entity.Done)))
                        Queue(GetPlatformAchievementID(achievement, level));
        StartReport();
    }

    private void Queue(string id)
    {
        if (id.Length > 0 && !complete.Contains(id) && !reportList.Contains(id))
            reportList.Add(id);
    }

    private void StartReport()
    {
        if (isAuthenticated && !isReporting && reportList.Count > 0)
            StartTask(Report());
    }

    private IEnumerator Report()
    {
        isReporting = true;
        while (reportList is [var id, ..])
        {
            reportList.RemoveAt(0);
            // One that fails comes again with the next change of the badge.
            Services.Achievements?.Report(id, isKept =>
            {
                if (isKept) complete.Add(id);
            });
            yield return new Seconds(Pause);
        }
        isReporting = false;
    }
}
