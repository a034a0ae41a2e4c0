namespace Quorvex.Battle.Lab;

/// <summary>Plays matches between two decks, and keeps their records if asked to.</summary>
internal static class DuelCommand
{
    public static int Run(Laboratory lab, BattleContent content, Options options)
    {
        var (a, b, seed) = (options.Needed("a"), options.Needed("b"), options.Number("seed", 1));
        var (level, folder) = (options.Level("level"), options.Text("save"));
        var levelB = options.Level("level-b") ?? level;
        var decks = new Decks(content);
        // Fails before the first match, not in the middle of a thread.
        Plan(seed);
        if (folder is not null) Directory.CreateDirectory(folder);

        var lines = Enumerable.Range(seed, options.Number("matches", 1, least: 1))
            .AsParallel().AsOrdered().WithDegreeOfParallelism(options.Number("threads", 1, least: 1))
            .WithMergeOptions(ParallelMergeOptions.NotBuffered)
            .Select(number =>
            {
                var duel = lab.Duel(content, Plan(number)).Play();
                if (folder is not null) File.WriteAllBytes(Path.Combine(folder, $"{number}.match"), duel.Record.Write());
                return MatchLine.Of(duel.Sim, number);
            });
        foreach (var line in lines)
            lab.Print(line);
        return Laboratory.Good;

        MatchPlan Plan(int number) => MatchPlan.Make(number, decks.Read(a, number * 2, level), decks.Read(b, number * 2 + 1, levelB));
    }
}
