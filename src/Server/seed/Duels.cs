using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>Matches among the cast: there is something to watch from the first day on.</summary>
internal sealed class Duels(MatchHost host)
{
    private const int Count = 30;

    private static readonly NpcSettings Good = new(40, 100);

    /// <summary>
    /// In the background, one after another: somebody may be playing already. It goes on at the first that is missing, for a server
    /// may be stopped before the last.
    /// </summary>
    public void Play(int number = 0)
    {
        var (cast, praisers) = (host.World.Cast.Players, host.Records.Praisers);
        while (number < Count && praisers.Contains(cast[First()].ID)) number++;
        if (number == Count) return;
        var first = First();
        var match = MatchRecords.Plan(MatchType.NormalGame, [cast[first], cast[first + 1]]);
        host.InBackground(() => ComputerSeats.PlayAll(host.Content, match, Good), played =>
        {
            var record = host.Records.Begin(match);
            host.Records.Finish(record, played.Match, played.End);
            host.Records.Praise(record.SerialNumber, cast[first]);
            Play(number + 1);
        });

        int First() => number * (cast.Count - 1) / Count;
    }
}
