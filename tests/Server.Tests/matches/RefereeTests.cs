using System.Globalization;
using Quorvex.Battle;
using Quorvex.Server;

namespace Server.Tests;

public sealed class RefereeTests
{
    private const int Turns = 1000;

    /// <summary>By hand it can be more of them.</summary>
    private static readonly int Matches = int.Parse(Environment.GetEnvironmentVariable("MATCHES") ?? "9", CultureInfo.InvariantCulture);

    /// <summary>However late his plays arrive, and whatever has changed by then.</summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(2, 12)]
    [InlineData(4, 6)]
    public void Nobody_who_plays_with_the_real_game_is_suspected(int players, int delay)
    {
        var (content, decks) = (Fighter.Content, new Decks(Fighter.Content));
        Parallel.For(0, Matches, new() { MaxDegreeOfParallelism = 4 }, seed =>
        {
            var races = new[] { seed % 3, seed / 3 % 3, 0, 2 };
            var match = new GameRecord
            {
                PlayerCount = players,
                RandomSeed = seed,
                Players = new() { Players = [.. races.Take(players).Select((race, seat) => decks.Random((KSGlobalEnum.RACE_TYPE)race, new(seed * 4 + seat)))] },
            };
            var seats = new ComputerSeats(content, match, Enumerable.Range(0, players).ToDictionary(seat => seat, _ => new NpcSettings(40, 100)));
            var underWay = new Queue<KSLSActionList>(Enumerable.Repeat(KSLSActionList.Empty, delay));
            var turns = new List<KSLSActionList>();
            for (var turn = underWay.Dequeue(); turns.Count < Turns; turn = underWay.Dequeue())
            {
                turns.Add(turn);
                underWay.Enqueue(new([.. seats.Play(turn).Take(KSLSActionList.MaxStored)]));
            }
            var referee = new Referee(content, match with { Turns = turns });
            Assert.Equal(State.FINISH, referee.Sim.State);
            Assert.DoesNotContain(true, Enumerable.Range(0, players).Select(referee.HasCheated));
        });
    }
}
