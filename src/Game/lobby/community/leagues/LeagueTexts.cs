using System.Globalization;
using System.Text.Json;
using AutoGen;

namespace Quorvex.Game;

/// <summary>Reads and writes the texts of leagues: lists as JSON, choices of the configuration, durations.</summary>
internal static class LeagueTexts
{
    private static readonly string[] Colours = ["amber", "teal", "red", "side-blue", "violet", "green"];

    private static GameConfig Rules => KSGameConfigDataCenter.GConfig;

    /// <summary>A group of a league, by its number.</summary>
    public readonly record struct Group(int Index, string Name, int Players, int Score);

    /// <summary>Days, hours and minutes; nothing for less than a second.</summary>
    public static string BuildDurationText(int seconds) =>
        seconds >= 86400 ? $"{Part(KSGlobalString.TIME_FORMAT6, seconds / 86400)} {BuildDurationText(seconds % 86400)}"
        : seconds >= 3600 ? $"{Part(KSGlobalString.TIME_FORMAT4, seconds / 3600)} {BuildDurationText(seconds % 3600)}"
        : seconds >= 1 ? Part(KSGlobalString.TIME_FORMAT5, seconds / 60)
        : "";

    /// <summary>When it begins or ends.</summary>
    public static string Countdown(LeagueView view) => view.HasFinished ? QXLocalization.Get(KSGlobalString.LEAGUE_FINISHED)
        : $"{QXLocalization.Get(view.HasBegan ? KSGlobalString.LEAGUE_ENDS : KSGlobalString.LEAGUE_STARTS)} {BuildDurationText(view.RemainingTime)}";

    public static List<int> Numbers(string list) => RecordTexts.Numbers(Rules, list, ' ');

    /// <summary>An entry of a configured list; the last one where it is shorter.</summary>
    public static int Choice(string list, int index) => Numbers(list) is { Count: > 0 } numbers ? numbers[Math.Clamp(index, 0, numbers.Count - 1)] : 0;

    public static string Scale(int scale) => QXLocalization.Get(Choice(Rules.LeagueScaleNames, scale));

    /// <summary>How large it is, and how long it lasts.</summary>
    public static string Size(LeagueView view) => $"{Scale(view.Scale)} ({BuildDurationText(view.Duration).Trim()})";

    /// <summary>Who runs it, and his guild.</summary>
    public static string Host(LeagueView view) =>
        QXLocalization.FixDynamic(view.HostAccountGuildName.Length > 0 ? $"{view.HostAccountName}, {view.HostAccountGuildName}" : view.HostAccountName);

    /// <summary>The groups by their numbers; what the texts lack counts as 0.</summary>
    public static List<Group> Groups(LeagueView view)
    {
        var (counts, scores) = (RecordTexts.Json(view, view.GroupPlayerCnts), Scores(view).ToDictionary());
        return [.. Names(view).Select((name, index) => new Group(index, name, counts?.NumberAt(index) ?? 0, scores.GetValueOrDefault(index)))];
    }

    /// <summary>The same, the best first.</summary>
    public static List<Group> Ranking(LeagueView view)
    {
        var order = Scores(view).Select(static score => score.Key).ToList();
        return [.. Groups(view).OrderBy(group => order.IndexOf(group.Index) is >= 0 and var place ? place : int.MaxValue)];
    }

    public static int Prize(LeagueView view, int rank) => RecordTexts.Json(view, view.Top3Prizes)?.NumberAt(rank) ?? 0;

    public static string[] Names(LeagueView view) =>
        RecordTexts.Json(view, view.GroupNames) is { ValueKind: JsonValueKind.Array } names ? [.. names.EnumerateArray().Select(static name => name.ToString())] : [];

    public static Sprite? Pennant(int group) => Assets.Art.Sprite($"shapes/pennant.{Colours[Math.Abs(group) % Colours.Length]}");

    /// <summary>A group is closed once it has clearly more than its share.</summary>
    public static bool IsFull(LeagueView view, int group)
    {
        var groups = Groups(view);
        var (share, players) = (Rules.LeagueSubForbidPer, view.ParticipantCnt);
        return groups.Count * share >= 100 && players >= Rules.LeagueSubForbidMin
            && (group >= groups.Count || groups[group].Players > (players * share / 100f) + Rules.LeagueSubForbidTolerance);
    }

    private static IEnumerable<KeyValuePair<int, int>> Scores(LeagueView view)
    {
        if (RecordTexts.Json(view, view.GroupScores) is not { ValueKind: JsonValueKind.Array } scores)
            yield break;
        foreach (var entry in scores.EnumerateArray())
            foreach (var (name, value) in RecordTexts.Members(entry).Select(static member => (member.Name, member.Value)))
                if (int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var group) && value.TryNumber(out var score))
                    yield return new(group, score);
    }

    private static string Part(int format, int count) => QXLocalization.Get(format, count);
}
