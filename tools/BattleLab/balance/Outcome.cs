namespace Quorvex.Battle.Lab;

/// <summary>A match as the figures of balance need it. All pairs are by side.</summary>
/// <param name="Plays">The cards of all plays, each under its number in the deck.</param>
/// <param name="FirstTroop">The second in which a side first had a troop on the field.</param>
/// <param name="FirstLoss">The second in which a side lost its first core.</param>
/// <param name="Troops">How many a side had on the field, on average.</param>
internal sealed record Outcome(
    IReadOnlyList<QXNetPlayerData> Players, int? Winner, bool IsEarly, float Seconds, IReadOnlyList<int> Plays,
    int?[] FirstTroop, int?[] FirstLoss, double[] Troops)
{
    private const int FramesPerSecond = 32;

    public static Outcome Play(Duel duel)
    {
        var sim = duel.Sim;
        var (first, loss, sum, seconds) = (new int?[2], new int?[2], new double[2], 0);
        while (duel.Step())
        {
            if (sim.Frame % FramesPerSecond != 0) continue;
            seconds++;
            for (var side = 0; side < 2; side++)
            {
                var troops = sim.Units.AIUnitTypeMap(side, KSGlobalEnum.UNIT_TYPE.ARMY).Count;
                sum[side] += troops;
                if (troops > 0) first[side] ??= seconds;
                if (sim.Data.Goals[side ^ 1] > 0) loss[side] ??= seconds;
            }
        }
        var record = duel.Record;
        var plays = new List<int>();
        foreach (var turn in record.Turns)
            for (var i = 0; i < turn.Count; i++)
                if (turn[i].ActionType is KSLSAction.CardDeploy or KSLSAction.CardCast)
                    plays.Add(record.Players.Players[turn[i].PlayerID.Index].Deck[turn[i].CasterCard.Index].ID);
        return new(
            record.Players.Players, MatchLine.WinnerOf(sim), sim.Data.Goals.Max() == BattleSim.GoalsToWin, sim.AccTime.ToFloat(), plays,
            first, loss, [.. sum.Select(troops => troops / Math.Max(1, seconds))]);
    }
}
