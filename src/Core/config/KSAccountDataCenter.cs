using System.Globalization;
using System.Text.Json;

namespace Quorvex;

/// <summary>Answers what the player's account adds up to.</summary>
public static class KSAccountDataCenter
{
    /// <summary>This achievement is another one every day; the server chooses.</summary>
    private const string RandomDaily = "RandomDaily";

    private static readonly Almanac<AutoGen.Season> Seasons = new(static () =>
        CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.Season>()
            .Select(static season => (season, Period.Read(season, season.StartDate, season.EndDate))));

    /// <summary>Victories by race, in the order of the races.</summary>
    public static List<int> GetRaceWins()
    {
        var account = Lookups.Account;
        return account is not null && RecordTexts.Json(account, account.RaceWins) is { ValueKind: JsonValueKind.Array } wins
            ? [.. Enumerable.Range(0, wins.GetArrayLength()).Select(race => wins.NumberAt(race))]
            : [];
    }

    /// <summary>What a match makes of somebody's trophies. Beginners lose none, and nobody falls below nothing.</summary>
    /// <param name="lead">By how many goals his side has won; below 0 for a defeat.</param>
    /// <param name="gain">What the winner gets.</param>
    /// <param name="trophies">Those that he had before.</param>
    public static int GetTrophyChange(MatchType type, int lead, int gain, int trophies) =>
        lead > 0 ? gain : lead < 0 && type == MatchType.NormalGame ? -Math.Min(gain, trophies) : 0;

    /// <summary>How many cards the player has, and how many there are.</summary>
    public static List<int> GetCollectCard() =>
        [Lookups.Account?.CardBackpack?.Length ?? 0, KSArenaConfigDataCenter.GetAllCards(includeNotPublished: false).Count];

    /// <summary>The season that runs now.</summary>
    public static AutoGen.Season? GetCurrentSeason() => FindSeason()?.Season;

    /// <summary>-1 between seasons.</summary>
    public static int GetCurrentSeasonRemainSecs() =>
        FindSeason() is { } found ? Convert.ToInt32((found.Period.End - Lookups.UtcNow).TotalSeconds) : -1;

    public static string GetAchievementTitle(AutoGen.Achievement? achievement)
    {
        if (achievement?.NameID is not [var name, ..]) return "";
        var title = Lookups.Text(name.ID);
        if (achievement.Keyword != RandomDaily) return title;
        return Wording(achievement.SerialNumber) is { } wording
            ? string.Format(CultureInfo.InvariantCulture, title, Lookups.Text(wording), achievement.Level1)
            : "";
    }

    private static (AutoGen.Season Season, Period Period)? FindSeason()
    {
        var now = Lookups.UtcNow;
        foreach (var (season, period) in Seasons.Coming)
            if (period.Start <= now) return (season, period);
        return null;
    }

    /// <summary>The text for what the server chose today; none while it has not chosen.</summary>
    private static int? Wording(int achievement)
    {
        if (Lookups.Account is not { } account) return null;
        foreach (var choice in RecordTexts.Json(account, account.AchievementRandom).Members())
        {
            if (!RecordTexts.TryNumber(choice.Name, out var number) || number != achievement) continue;
            var kind = choice.Value.ValueKind == JsonValueKind.Array && choice.Value.GetArrayLength() > 1 ? choice.Value[1].ToString() : "";
            return (kind, choice.Value.NumberAt(2)) switch
            {
                ("CR", 1) => 1500931001,
                ("CR", 2) => 1500931002,
                ("CR", 3) => 1500931003,
                ("CT", 1) => 1500931004,
                ("CT", 2) => 1500931006,
                ("CT", 4) => 1500931005,
                _ => 0,
            };
        }
        return null;
    }
}
