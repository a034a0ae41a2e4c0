using static Quorvex.KSGlobalEnum.RACE_TYPE;

namespace Quorvex.Battle.Lab;

/// <summary>Plays random decks of all races against each other, and tells what wins too often and what nobody plays.</summary>
internal static class BalanceCommand
{
    // Scored uses rank from here on: a rule with a lower ceiling is passed over before anybody looks at it.
    private const int LeastScoredPriority = 1100;

    private static readonly KSGlobalEnum.RACE_TYPE[] Races = [HUMAN, DEVIL, FUSION];

    public static int Run(Laboratory lab, BattleContent content, Options options)
    {
        var decks = new Decks(content);
        var (seed, level) = (options.Number("seed", 1, least: 0), options.Level("level") ?? decks.Strongest);
        var matches = Enumerable.Range(seed, options.Number("matches", 1000, least: 1))
            .AsParallel().AsOrdered().WithDegreeOfParallelism(options.Number("threads", Environment.ProcessorCount, least: 1))
            .Select(number => Outcome.Of(lab.Duel(content, Plan(number)).Play()))
            .ToList();
        var decided = matches.Where(match => match.Winner is not null).ToList();

        foreach (var pair in decided.GroupBy(match => (match.Players[0].Race, match.Players[1].Race)).OrderBy(pair => pair.Key))
            if (pair.Key.Item1 != pair.Key.Item2)
                lab.Print(new { races = $"{pair.Key.Item1}:{pair.Key.Item2}", wins = Share.Count(pair.Select(match => match.Winner == 0)) });

        var cards = Races.SelectMany(decks.Playable).Select(card => card.ID).Distinct().Order().ToList();
        var played = matches.SelectMany(match => match.Played).CountBy(card => card).ToDictionary();
        foreach (var card in cards)
            lab.Print(new
            {
                card,
                played = played.GetValueOrDefault(card),
                wins = Share.Count(
                    from match in decided
                    from side in (int[])[0, 1]
                    where match.Players[side].Deck.Exists(held => held.ID == card)
                    select match.Winner == side),
            });
        lab.Print(new
        {
            matches = matches.Count,
            medianSeconds = matches.Select(match => match.Seconds).Order().ElementAt(matches.Count / 2),
            withoutGoal = matches.Count(match => match.Goals == 0),
            withoutAction = matches.Count(match => match.Played.Count == 0),
            neverPlayed = cards.Where(card => !played.ContainsKey(card)),
            rulesNeverSeen = content.Computer.Strategies.Values.Where(IsNeverSeen).Select(rule => rule.ID),
            rulesInLevel = content.Computer.Strategies.Values.Count(rule => rule.AILevel >= level.MinAILevel && rule.AILevel <= level.MaxAILevel),
        });
        return Laboratory.Good;

        // All nine pairs of races take turns.
        MatchPlan Plan(int number) => MatchPlan.Make(
            number, (decks.Random(Races[number % 3], new(number * 2)), level), (decks.Random(Races[number / 3 % 3], new(number * 2 + 1)), level));
    }

    private static bool IsNeverSeen(StrategyDef rule) => rule.MaxPriority < LeastScoredPriority && rule.Usages.Any(usage =>
        (QXStrategyUsage.Type)usage.Type is QXStrategyUsage.Type.SPELL_CALCULATE or QXStrategyUsage.Type.UNIT_STRATEGY);

    /// <param name="Played">The cards of all plays, each under its number in the deck.</param>
    private sealed record Outcome(List<QXNetPlayerData> Players, int? Winner, int Goals, float Seconds, List<int> Played)
    {
        public static Outcome Of(Duel duel)
        {
            var (sim, record) = (duel.Sim, duel.Record);
            var played = new List<int>();
            foreach (var turn in record.Turns)
                for (var i = 0; i < turn.Count; i++)
                    if (turn[i].ActionType is KSLSAction.CardDeploy or KSLSAction.CardCast)
                        played.Add(record.Players.Players[turn[i].PlayerID.Index].Deck[turn[i].CasterCard.Index].ID);
            return new(record.Players.Players, MatchLine.WinnerOf(sim), sim.Data.Goals.Sum(), sim.AccTime.ToFloat(), played);
        }
    }
}
