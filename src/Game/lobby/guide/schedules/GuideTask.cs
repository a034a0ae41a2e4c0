using System.Globalization;

namespace Quorvex.Game;

/// <summary>A statement that waits for its time.</summary>
public abstract class GuideTask : GuideStatement
{
    /// <summary>The lobby is covered while the statement runs.</summary>
    public bool BlockRaycast;
    public GuideStatement? Statement;

    /// <summary>Says when.</summary>
    public abstract GuideScheduler GetScheduler();

    /// <summary>The statement has run, or there is none.</summary>
    public virtual void OnFinished() { }

    protected override IEnumerator? Execute()
    {
        UIGuideMachine.Instance?.PostScheduler(GetScheduler());
        return null;
    }
}

/// <summary>Has its turn at every visit.</summary>
public sealed class GuideTaskPost : GuideTask
{
    public override GuideScheduler GetScheduler() => GuideScheduler.Ready(this);
}

/// <summary>
/// Has its turn when what is stored under its key says so: "open", "open@" with a range of dates, or anything else for never. A
/// key such as "#3" belongs to a record of the data sheet, which a stored range can only delay.
/// </summary>
public sealed class GuideTaskSchedule : GuideTask
{
    public const string kPrefix = "GuideSchedule:", kRange = "open@", kClose = "close";
    private const string Open = "open";

    public string Key = "";

    /// <summary>Holds as long as nothing is stored.</summary>
    public string Value = "";

    /// <summary>It runs once and never again on this device.</summary>
    public bool CloseOnFinished;

    private GuideScheduler m_Scheduler = GuideScheduler.Expired;

    public string PrefsKey => kPrefix + Key;

    /// <summary>Delays what is stored under a key. Without dates there is nothing to delay.</summary>
    public static void OverwriteOpen(string prefKey, DateTimeRange range)
    {
        if (range.IsEmpty)
            return;
        Prefs.Set(prefKey, kRange + range);
        Prefs.Save();
    }

    /// <summary>It does not come any more, also if the game is killed now.</summary>
    public static void Close(string key)
    {
        if (Prefs.Get(kPrefix + key) == kClose)
            return;
        Prefs.Set(kPrefix + key, kClose);
        Prefs.Save();
    }

    public override GuideScheduler GetScheduler()
    {
        if (Key.Length > 0 && Statement is not null)
            m_Scheduler = (Key[0] == '#' ? ByRecord(Key[1..]) : ByPreference(Prefs.Has(PrefsKey) ? Prefs.Get(PrefsKey) : Value)) ?? m_Scheduler;
        return m_Scheduler;
    }

    public override void OnFinished()
    {
        if (!CloseOnFinished)
            return;
        Close(Key);
        m_Scheduler = GuideScheduler.Expired;
    }

    private GuideScheduler? ByPreference(string value) =>
        value == Open ? GuideScheduler.Ready(this)
        : value.StartsWith(kRange, StringComparison.Ordinal) ? new GuideSchedulerDate(this, DateTimeRange.Parse(value[kRange.Length..]))
        : null;

    private GuideScheduler? ByRecord(string number)
    {
        if (!int.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id))
        {
            Log.Error($"[GuideTaskSchedule] Key {Key} is not valid");
            return null;
        }
        if (AutoGen.GuideSchedule.Resolve(id) is not { } record)
        {
            Log.Error($"[GuideTaskSchedule] GuideSchedule:{id} is not found in CoreObjects");
            return null;
        }
        if (record.State != AutoGen.EGuideScheduleState.open)
        {
            if (record.State != AutoGen.EGuideScheduleState.close)
                Log.Error($"[GuideTaskSchedule] invalid state {(int)record.State}");
            return null;
        }
        var range = DateTimeRange.Parse(record);
        if (Prefs.Get(PrefsKey) is var stored && stored.StartsWith(kRange, StringComparison.Ordinal))
            range = DateTimeRange.Merge(range, DateTimeRange.Parse(stored[kRange.Length..]));
        return range.IsEmpty ? GuideScheduler.Ready(this) : new GuideSchedulerDate(this, range);
    }
}
