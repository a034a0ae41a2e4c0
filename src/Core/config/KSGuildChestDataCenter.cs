using AutoGen;

namespace Quorvex;

/// <summary>Answers when the guild chest is open, and what each member has won for it. Dates without an end stay there.</summary>
public static class KSGuildChestDataCenter
{
    private const int CrownsAt = 0, RewardAt = 1;

    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    /// <summary>Whether the player can collect what a past run has brought.</summary>
    public static bool HasReward() => Lookups.Account is { } account && OwnGuild is { } guild && HasReward(guild, account.ID.ID);

    public static bool HasReward(Guild guild, int account) =>
        RecordTexts.Json(guild, guild.ChestRecord).Members().Any(member => member.Name == $"{account}" && member.Value.NumberAt(RewardAt) > 0);

    /// <summary>The chest of a level, as players with so many trophies get it.</summary>
    public static ChestConfig? GetRewardChest(GuildChest? level, int trophy) =>
        level is { RewardID: [var first, ..] } ? KSChestConfigDataCenter.GetArenaReward(first.ID, trophy) : null;

    /// <summary>The crowns of each member of the player's guild who has taken part; none without a guild.</summary>
    public static Dictionary<int, int>? GetJoinedInfo() => OwnGuild is { } guild ? GetJoinedInfo(guild.ChestRecord) : null;

    public static Dictionary<int, int>? GetJoinedInfo(string? chestRecord)
    {
        if (string.IsNullOrEmpty(chestRecord)) return null;
        var crowns = new Dictionary<int, int>();
        foreach (var member in RecordTexts.Json(new Guild(), chestRecord).Members())
            if (RecordTexts.TryNumber(member.Name, out var account)) crowns[account] = member.Value.NumberAt(CrownsAt);
        return crowns;
    }

    /// <summary>The schedule whose run comes next.</summary>
    public static GuildChest? GetNextGuildChest()
    {
        var now = Lookups.UtcNow;
        return CoreObjectProxyManager.Instance.getStaticCoreObjects<GuildChest>().FirstOrDefault(data =>
        {
            if (data is not { Type: EGuildChestType.Config, ReferenceID.Length: > 0 }) return false;
            var (start, end) = (Start(data), End(data));
            if (start < now && end < now) return false;
            if (start > now || end < now) return true;
            return data.Day.Length > 0 && end >= GetNextCloseMidnight(start, Days(data));
        });
    }

    /// <summary>The first moment of the next run; the first of all times where there is none.</summary>
    public static DateTime GetNextActivityStartDate()
    {
        if (GetNextGuildChest() is not { } data) return DateTime.MinValue;
        return data.Day.Length == 0 ? Start(data) : GetNextCloseMidnight(Start(data), Days(data));
    }

    public static void GetNextStartNEndDate(GuildChest data, out DateTime startDate, out DateTime endDate)
    {
        startDate = Start(data);
        if (data.Day.Length > 0) startDate = GetNextCloseMidnight(startDate, Days(data));
        endDate = data.Day.Length == 0 && data.Duration < 1 ? End(data) : Add(startDate, Length(data));
    }

    /// <summary>When the run began that ends then.</summary>
    public static void GetCurrentStartDate(GuildChest data, DateTime endDate, out DateTime startDate) =>
        startDate = data.Day.Length == 0 && data.Duration < 1 ? Start(data) : Add(endDate, -Length(data));

    /// <summary>The run that is open now, if there is one.</summary>
    public static (GuildChest Config, DateTime Start, DateTime End)? GetCurrentRun()
    {
        var now = Lookups.UtcNow;
        foreach (var data in CoreObjectProxyManager.Instance.getStaticCoreObjects<GuildChest>())
        {
            if (data is not { Type: EGuildChestType.Config, ReferenceID.Length: > 0 }) continue;
            foreach (var start in data.Day.Length == 0 ? [Start(data)] : Days(data).Select(day => LastMidnightByWDay(now, day)))
            {
                var end = data.Day.Length == 0 && data.Duration < 1 ? End(data) : Add(start, Length(data));
                if (start <= now && now < end && start >= Start(data) && start <= End(data)) return (data, start, end);
            }
        }
        return null;
    }

    /// <summary>A date that no calendar has any more stays the last or the first one.</summary>
    public static DateTime Add(DateTime date, TimeSpan span) =>
        span > DateTime.MaxValue - date ? DateTime.MaxValue : span < DateTime.MinValue - date ? DateTime.MinValue : date + span;

    /// <summary>The next of those midnights, counted from now or from a start that is still to come.</summary>
    internal static DateTime GetNextCloseMidnight(DateTime startDate, List<int> days)
    {
        var from = startDate <= Lookups.UtcNow ? Lookups.UtcNow : startDate;
        return days.Count == 0 ? DateTime.MaxValue : days.Min(day => GetNextMidnightByWDay(from, day));
    }

    /// <summary>Never today's midnight.</summary>
    internal static DateTime GetNextMidnightByWDay(DateTime now, int wday)
    {
        var today = (int)now.DayOfWeek;
        return Add(now.Date, Day * (wday - today + (today >= wday ? 7 : 0)));
    }

    private static Guild? OwnGuild => Lookups.Account?.BelongGuild is [{ ID: not 0 } id, ..] ? Guild.Resolve(id.ID) : null;

    private static DateTime LastMidnightByWDay(DateTime now, int wday) => Add(now.Date, -Day * (((int)now.DayOfWeek - wday + 7) % 7));

    private static DateTime Start(GuildChest data) => RecordTexts.Date(data, data.StartDate) ?? DateTime.MinValue;
    private static DateTime End(GuildChest data) => RecordTexts.Date(data, data.EndDate) ?? DateTime.MaxValue;
    private static List<int> Days(GuildChest data) => data.Day.Length == 0 ? [] : RecordTexts.Numbers(data, data.Day);
    private static TimeSpan Length(GuildChest data) => data.Duration < 1 ? Day : TimeSpan.FromSeconds(data.Duration);
}
