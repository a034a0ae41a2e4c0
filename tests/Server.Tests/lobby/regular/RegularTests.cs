using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Server.Tests;

/// <summary>Weeks of play, which an evening's look into the account sums up. DAYS says how many, SEED what the player makes of them.</summary>
public sealed partial class RegularTests
{
    private static readonly int[] Hours = [8, 13, 20];

    [Fact]
    public void Day_after_day_all_works_and_nothing_is_lost()
    {
        var (days, seed) = (Setting.Of("DAYS", 3), Setting.Of("SEED", 1));
        using var server = new RunningServer(150);
        using var complaints = new Complaints(LogLevel.Warning);
        using var player = new Regular(server, seed);
        var dice = new Random(seed);
        var diary = new Diary();
        try
        {
            for (var day = 1; day <= days; day++)
            {
                for (var visit = 0; visit < Hours.Length; visit++)
                {
                    player.Visit(battles: 3);
                    server.Time.Offset += TimeSpan.FromHours((Hours[(visit + 1) % Hours.Length] - Hours[visit] + 24) % 24);
                }
                var here = Date.Replace(player.Client.Dump(), "date");
                player.Restart();
                Assert.Equal(here, Date.Replace(player.Client.Dump(), "date"));
                diary.Write(day, server.Memory);
            }
        }
        finally
        {
            File.WriteAllLines("/tmp/story.txt", player.Story);
            Console.WriteLine(diary);
            Console.WriteLine(complaints.First);
        }
    }

    /// <summary>Seconds pass differently in every run.</summary>
    [GeneratedRegex(@"\b1[789]\d{8}\b")]
    private static partial Regex Date { get; }
}
