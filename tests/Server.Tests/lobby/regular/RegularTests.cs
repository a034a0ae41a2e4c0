using System.Text.RegularExpressions;

namespace Server.Tests;

/// <summary>DAYS says how long he plays, SEED what he makes of them. The server dies once a day, unless CALM is 1: then its memory has to stay flat.</summary>
public sealed partial class RegularTests
{
    private const int FewDays = 1;
    private const double LongestWait = 10;
    private const long MostGrowth = 64 << 20;

    /// <summary>Hours from one visit to the next, the night first.</summary>
    private static readonly int[] Pauses = [12, 5, 7];

    [Fact]
    public void Day_after_day_all_works_and_nothing_is_lost()
    {
        var (days, seed, isCalm) = (Setting.Of("DAYS", FewDays), Setting.Of("SEED", 1), Setting.Of("CALM", 0) == 1);
        using var server = new RunningServer(pace: 150);
        // On the way he sees a year, a season and a star sign end, and days of which the data sheet knows nothing.
        server.Now = new(2030, 12, 31, 6, 0, 0);
        using var complaints = new Complaints(LogLevel.Warning);
        using var player = new Regular(server, seed);
        using var visitor = new Visitor(server);
        var (dice, diary, waits) = (new Random(seed), new Diary(), new List<string>());
        var early = 0L;
        for (var day = 1; day <= days; day++)
        {
            var deadly = isCalm ? -1 : dice.Next(Pauses.Length);
            for (var visit = 0; visit < Pauses.Length; visit++)
            {
                server.Time.Offset += TimeSpan.FromHours(Pauses[visit]);
                using var death = visit == deadly ? server.KillAfter(dice.Next(5000)) : null;
                if (death is null) visitor.Come();
                player.Visit(battles: days > FewDays ? 3 : 1, death is null ? visitor : null);
                if (player.LongestWait is { Time: > LongestWait } wait) waits.Add($"day {day}: {wait.Time:0} s after {wait.After}");
            }
            // Another start brings everything anew from the server.
            var here = Lasting(player);
            player.Restart();
            var there = Lasting(player);
            Assert.True(here == there, $"{here}\nis now\n{there}\nafter\n{string.Join('\n', player.Story.TakeLast(60))}");
            diary.Write(day, visitor.Matches, server.Memory);
            if (days > FewDays) Console.WriteLine(diary.Last);
            if (day == 1) early = server.Memory;
        }
        Assert.InRange(server.Memory, 0, early + MostGrowth);
        Assert.Null(complaints.First);
        Assert.Empty(server.Complaints);
        Assert.True(player.DeadButtons.Count == 0, string.Join('\n', player.DeadButtons.Distinct()));
        Assert.True(days == FewDays || waits.Count == 0, string.Join('\n', waits));
    }

    /// <summary>All that stays as it is while he is away. His guild may give him cards that he has asked for at any moment.</summary>
    private static string Lasting(Regular player) =>
        player.Wishes.Aggregate(Fleeting.Replace(player.Client.Dump(), ""), static (text, card) => Regex.Replace(text, $@"({card} {{ Count )\d+", "$1"));

    /// <summary>Moments, and whom the service for tournaments knows: that one gives new names at each start.</summary>
    [GeneratedRegex(@"\b1[789]\d{8}\b|, GameOn\w+ \*+")]
    private static partial Regex Fleeting { get; }
}
