namespace Quorvex.Battle.Lab;

/// <summary>Plays a record again, and finds the first turn at which it goes another way than it should.</summary>
internal static class ReplayCommand
{
    public static int Run(Laboratory lab, BattleContent content, Options options)
    {
        if (options.Argument == "") throw new UsageException("which record?");
        var record = ReadRecord(options.Argument);
        var replay = new Replay(content, record, lab);
        if (options.Text("against") is { } other)
            return ReadHashes(other) is { } hashes
                ? CompareHashes(lab, replay, hashes, $"{options.Argument}.dump")
                : CompareRecords(lab, replay, new(content, ReadRecord(other), lab));

        replay.Play();
        if (options.Text("hashes") is { } file) File.WriteAllLines(file, replay.Hashes.Select(MatchLine.Text));
        lab.Print(MatchLine.Of(replay.Sim, record.RandomSeed));
        return Laboratory.Good;
    }

    /// <summary>The hashes of another machine tell the turn. Its dump, laid beside that of this one, tells the field.</summary>
    private static int CompareHashes(Laboratory lab, Replay replay, string[] hashes, string dump)
    {
        replay.Play();
        string[] here = [.. replay.Hashes.Select(MatchLine.Text)];
        var turn = here.Zip(hashes).TakeWhile(pair => pair.First == pair.Second).Count();
        if (turn == here.Length && turn == hashes.Length) return Equal(lab, turn);

        using (var file = File.CreateText(dump)) replay.Before(turn).Dump(file);
        lab.Print(new { turn, here = here.ElementAtOrDefault(turn), there = hashes.ElementAtOrDefault(turn), dump });
        return Laboratory.Different;
    }

    private static int CompareRecords(Laboratory lab, Replay replay, Replay other)
    {
        while (replay.Sim.Hash() == other.Sim.Hash())
        {
            if (replay.IsOver && other.IsOver) return Equal(lab, replay.Hashes.Count);
            replay.Turn();
            other.Turn();
        }
        var (here, there) = FirstDifference(replay.Sim, other.Sim);
        lab.Print(new { turn = Math.Max(replay.Hashes.Count, other.Hashes.Count), here, there });
        return Laboratory.Different;
    }

    private static int Equal(Laboratory lab, int turns)
    {
        lab.Print(new { turns, equal = true });
        return Laboratory.Good;
    }

    private static (string? Here, string? There) FirstDifference(BattleSim a, BattleSim b)
    {
        var (here, there) = (Lines(a), Lines(b));
        var line = here.Zip(there).TakeWhile(pair => pair.First == pair.Second).Count();
        return (here.ElementAtOrDefault(line), there.ElementAtOrDefault(line));

        static string[] Lines(BattleSim sim)
        {
            var text = new StringWriter();
            sim.Dump(text);
            return text.ToString().Split(Environment.NewLine);
        }
    }

    /// <summary>Records come as bytes, or as the text that the server keeps.</summary>
    private static GameRecord ReadRecord(string file)
    {
        var bytes = File.ReadAllBytes(file);
        return bytes.Contains((byte)0) ? GameRecord.Read(bytes) : GameRecord.FromBase64(File.ReadAllText(file).Trim());
    }

    private static string[]? ReadHashes(string file)
    {
        var lines = File.ReadAllLines(file);
        return lines.Length > 0 && lines.All(line => line.Length == 16 && line.All(char.IsAsciiHexDigit)) ? lines : null;
    }
}
