using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Server.Tests;

/// <summary>Weeks of play, which an evening's look into the account sums up. DAYS says how many, SEED what the player makes of them.</summary>
public sealed partial class RegularTests
{
    /// <summary>Hours from one visit to the next, the night first.</summary>
    private static readonly int[] Pauses = [12, 5, 7];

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
                var deadly = dice.Next(Pauses.Length);
                for (var visit = 0; visit < Pauses.Length; visit++)
                {
                    server.Time.Offset += TimeSpan.FromHours(Pauses[visit]);
                    var death = visit == deadly ? server.KillAfter(dice.Next(5000)) : null;
                    player.Visit(battles: days > 3 ? 3 : 1);
                    death?.Join();
                }
                CompareAccounts(player);
                diary.Write(day, server.Memory);
            }
            Assert.Null(complaints.First);
            Assert.Empty(server.Complaints);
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
