using System.Collections.Concurrent;
using static Quorvex.KSGlobalEnum.RACE_TYPE;

namespace Quorvex.Battle.Lab;

/// <summary>
/// Plays random decks of all races against each other, and tells what wins too often, what nobody plays, and how computers of
/// each strength do.
/// </summary>
internal sealed class BalanceCommand
{
    private const int Patience = 90;

    private static readonly KSGlobalEnum.RACE_TYPE[] Races = [HUMAN, DEVIL, FUSION];
    private static readonly KSGlobalEnum.RACE_TYPE[][] Pairs =
        [[HUMAN, HUMAN], [HUMAN, DEVIL], [HUMAN, FUSION], [DEVIL, DEVIL], [DEVIL, FUSION], [FUSION, FUSION]];

    private readonly Laboratory lab;
    private readonly BattleContent content;
    private readonly Decks decks;
    private readonly int seed, matches, threads;
    private readonly NpcSettings[] levels;
    private readonly ConcurrentDictionary<int, int> ran = [];

    private BalanceCommand(Laboratory lab, BattleContent content, Options options)
    {
        (this.lab, this.content, decks) = (lab, content, new(content));
        seed = options.Number("seed", 1, least: 0);
        matches = options.Number("matches", 1000, least: 1);
        threads = options.Number("threads", Environment.ProcessorCount, least: 1);
        levels = options.Level("level") is { } level ? [level] : decks.Levels is [] ? [decks.Strongest] : decks.Levels;
    }

    public static int Run(Laboratory lab, BattleContent content, Options options)
    {
        var balance = new BalanceCommand(lab, content, options);
        var parts = new Dictionary<string, Func<int>>
        {
            ["races"] = balance.PlayRaces,
            ["levels"] = balance.PlayLevels,
            ["script"] = balance.PlayScript,
            ["arenas"] = balance.PlayArenas,
            ["idle"] = balance.PlayIdle,
            ["teams"] = balance.PlayTeams,
        };
        if (options.Text("part") is { } part)
            return parts.TryGetValue(part, out var one) ? one() : throw new UsageException($"balance has no part {part}");
        return parts.Values.Select(play => play()).Max();
    }

    /// <summary>Every level against itself, each race against the others. Cards are compared where they are played best.</summary>
    private int PlayRaces()
    {
        List<Outcome> matches = [];
        var result = Laboratory.Good;
        foreach (var level in levels)
        {
            ran.Clear();
            matches = Play(number => Match(number, [Races[number % 3], Races[(number + 1 + number / 3 % 2) % 3]], level, level));
            PrintRaces(level, matches);
            PrintPace(level, matches);
            PlayAgainstIdle(Races[0], level); // some rules are for him alone
            if (PrintRules(level) > 0) result = Laboratory.Different;
        }
        PrintCards(matches);
        return result;
    }

    private void PrintRaces(NpcSettings level, List<Outcome> matches)
    {
        foreach (var pair in Pairs.Where(pair => pair[0] != pair[1]))
            lab.Print(new
            {
                level = Name(level),
                races = string.Join(':', pair),
                wins = Share.Count(
                    from match in matches
                    let side = match.Players[0].Race == pair[0] ? 0 : 1
                    where match.Winner is not null && match.Players[side].Race == pair[0] && match.Players[side ^ 1].Race == pair[1]
                    select match.Winner == side),
            });
    }

    private void PrintPace(NpcSettings level, List<Outcome> matches) => lab.Print(new
    {
        level = Name(level),
        matches = matches.Count,
        medianSeconds = Middle(matches.Select(match => (double)match.Seconds)),
        early = Share.Count(matches.Select(match => match.IsEarly)).Percent,
        draws = matches.Count(match => match.Winner is null),
        cardsPerMinute = Math.Round(matches.Sum(match => match.Plays.Count) * 60 / matches.Sum(match => match.Seconds) / 2, 1),
        firstTroop = Middle(matches.SelectMany(match => match.FirstTroop).Select(second => (double)(second ?? 999))),
        troops = Math.Round(matches.Average(match => match.Troops.Average()), 2),
    });

    private int PrintRules(NpcSettings level)
    {
        var rules = content.Computer.Strategies.Values.Where(rule => rule.AILevel >= level.MinAILevel && rule.AILevel <= level.MaxAILevel)
            .Select(rule => rule.ID).Order().ToList();
        List<int> never = [.. rules.Where(rule => !ran.ContainsKey(rule))];
        lab.Print(new { level = Name(level), rules = rules.ToDictionary(rule => rule, rule => ran.GetValueOrDefault(rule)), never });
        return never.Count;
    }

    private void PrintCards(List<Outcome> matches)
    {
        var played = matches.SelectMany(match => match.Plays).CountBy(card => card).ToDictionary();
        foreach (var card in Races.SelectMany(decks.Playable).Select(card => card.ID).Distinct().Order())
            lab.Print(new
            {
                card,
                played = played.GetValueOrDefault(card),
                wins = Share.Count(
                    from match in matches
                    where match.Winner is not null
                    from side in (int[])[0, 1]
                    where match.Players[side].Deck.Exists(held => held.ID == card)
                    select match.Winner == side),
            });
    }

    /// <summary>Each level against each weaker one.</summary>
    private int PlayLevels()
    {
        foreach (var (i, level) in levels.Index())
            foreach (var weaker in levels[..i])
            {
                var matches = Play(number => Match(number, [Races[number % 3], Races[number / 3 % 3]], level, weaker));
                lab.Print(new { level = Name(level), weaker = Name(weaker), wins = Wins(matches) });
            }
        return Laboratory.Good;
    }

    /// <summary>The strongest computer, with each race, against somebody who follows a simple script.</summary>
    private int PlayScript()
    {
        foreach (var race in Races)
        {
            var matches = Play(
                number => Match(number, [race, Races[number % 3]], levels[^1], levels[^1]), (controls, seat) => new ScriptPlayer(controls[seat]).Work);
            lab.Print(new { level = Name(levels[^1]), race = $"{race}", againstScript = Wins(matches) });
        }
        return Laboratory.Good;
    }

    /// <summary>How often somebody who follows a simple script wins in each arena.</summary>
    private int PlayArenas()
    {
        foreach (var arena in content.Arenas)
        {
            var level = NpcSettings.Of(arena);
            var matches = Play(
                number => Match(number, [Races[number / 3 % 3], Races[number % 3]], level, level), (controls, seat) => new ScriptPlayer(controls[seat]).Work);
            lab.Print(new { arena = arena.Arena, level = Name(level), pause = arena.AIPause, scriptWins = Share.Count(matches.Where(match => match.Winner is not null).Select(match => match.Winner == 1)) });
        }
        return Laboratory.Good;
    }

    /// <summary>How long somebody who does nothing keeps all his cores.</summary>
    private int PlayIdle()
    {
        foreach (var level in levels)
            foreach (var race in Races)
            {
                var losses = PlayAgainstIdle(race, level).Select(match => match.FirstLoss[1] ?? 999).Order().ToList();
                lab.Print(new
                {
                    level = Name(level),
                    race = $"{race}",
                    idleLoses = losses[losses.Count / 2],
                    latest = losses[^1],
                    late = losses.Count(second => second > Patience),
                });
            }
        return Laboratory.Good;
    }

    private List<Outcome> PlayAgainstIdle(KSGlobalEnum.RACE_TYPE race, NpcSettings level) =>
        Play(number => Match(number, [race, Races[number % 3]], level, level), (_, _) => () => { });

    private int PlayTeams()
    {
        var level = levels[^1];
        var matches = Play(number =>
        {
            var (a, b) = (Pairs[number % 6], Pairs[number / 6 % 6]);
            return Match(number, [a[0], b[0], a[1], b[1]], level, level);
        });
        foreach (var pair in Pairs)
            lab.Print(new
            {
                level = Name(level),
                team = string.Join('+', pair),
                wins = Share.Count(
                    from match in matches
                    where match.Winner is not null
                    from side in (int[])[0, 1]
                    where Team(match, side).SequenceEqual(pair) && !Team(match, side ^ 1).SequenceEqual(pair)
                    select match.Winner == side),
            });
        PrintPace(level, matches);
        return Laboratory.Good;

        static IEnumerable<KSGlobalEnum.RACE_TYPE> Team(Outcome match, int side) => [match.Players[side].Race, match.Players[side + 2].Race];
    }

    private static Share Wins(List<Outcome> matches) =>
        Share.Count(matches.Where(match => match.Winner is not null).Select(match => match.Winner == 0));

    private MatchPlan Match(int number, KSGlobalEnum.RACE_TYPE[] races, NpcSettings level, NpcSettings other) => MatchPlan.Make(
        number,
        [.. races.Select((race, seat) => (decks.Random(race, new(number * races.Length + seat)), (seat % 2 == 0 ? level : other) with { Watcher = Count }))]);

    private void Count(QXStrategyUsage usage)
    {
        // Without a card it is there to do nothing.
        if (usage.Def.CardID != 0) ran.AddOrUpdate(usage.strategy.Def.ID, 1, (_, count) => count + 1);
    }

    private List<Outcome> Play(Func<int, MatchPlan> plan, SeatPlayer? rival = null) =>
    [
        .. Enumerable.Range(seed, matches).AsParallel().AsOrdered().WithDegreeOfParallelism(threads)
            .Select(number => Outcome.Play(lab.Duel(content, plan(number), rival))),
    ];

    private static double Middle(IEnumerable<double> values)
    {
        var sorted = values.Order().ToList();
        return Math.Round(sorted[sorted.Count / 2], 1);
    }

    private static string Name(NpcSettings level) => $"{level.MinAILevel},{level.MaxAILevel}";
}
