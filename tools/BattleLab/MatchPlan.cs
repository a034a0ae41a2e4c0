namespace Quorvex.Battle.Lab;

/// <summary>Who plays with what, by seat, before the first turn.</summary>
internal sealed record MatchPlan(GameRecord Record, NpcSettings[] Settings)
{
    public static MatchPlan Make(int seed, params (QXNetPlayerData Player, NpcSettings Settings)[] seats) => new(
        new() { PlayerCount = seats.Length, MatchID = seed, RandomSeed = seed, Players = new() { Players = [.. seats.Select(seat => seat.Player)] } },
        [.. seats.Select(seat => seat.Settings)]);
}
