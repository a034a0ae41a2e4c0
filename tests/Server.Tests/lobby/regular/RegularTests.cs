using System.Text.RegularExpressions;

namespace Server.Tests;

/// <summary>DAYS says how long he plays, SEED what he makes of them. The server dies once a day.</summary>
public sealed partial class RegularTests
{
    private const int FewDays = 3;

    /// <summary>Hours from one visit to the next, the night first.</summary>
    private static readonly int[] Pauses = [12, 5, 7];

    [Fact(Explicit = true)]
    public void Day_after_day_all_works_and_nothing_is_lost()
    {
        var (days, seed) = (Setting.Of("DAYS", FewDays), Setting.Of("SEED", 1));
        using var server = new RunningServer(pace: 150);
        using var complaints = new Complaints(LogLevel.Warning);
        using var player = new Regular(server, seed);
        var (dice, diary) = (new Random(seed), new Diary());
        for (var day = 1; day <= days; day++)
        {
            var deadly = dice.Next(Pauses.Length);
            for (var visit = 0; visit < Pauses.Length; visit++)
            {
                server.Time.Offset += TimeSpan.FromHours(Pauses[visit]);
                var death = visit == deadly ? server.KillAfter(dice.Next(5000)) : null;
                player.Visit(battles: days > FewDays ? 3 : 1);
                death?.Join();
            }
            // Another start brings everything anew from the server.
            var here = Date.Replace(player.Client.Dump(), "date");
            player.Restart();
            Assert.True(here == Date.Replace(player.Client.Dump(), "date"), $"{here}\nis now\n{player.Client.Dump()}\nafter\n{string.Join('\n', player.Story.TakeLast(60))}");
            diary.Write(day, server.Memory);
            if (days > FewDays) Console.WriteLine(diary.Last);
        }
        Assert.Null(complaints.First);
        Assert.Empty(server.Complaints);
    }

    /// <summary>Seconds pass differently in every run.</summary>
    [GeneratedRegex(@"\b1[789]\d{8}\b")]
    private static partial Regex Date { get; }
}
