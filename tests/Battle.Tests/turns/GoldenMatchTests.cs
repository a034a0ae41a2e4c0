using Quorvex.Battle.Lab;

namespace Battle.Tests;

using static KSGlobalEnum.RACE_TYPE;

/// <summary>
/// Matches that were played once and must go the same way for ever, on every machine. Whoever changes the rules on purpose runs
/// these tests with RENEW_MATCHES=1 and commits the new files with the change.
/// </summary>
public sealed class GoldenMatchTests
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "../../../../tests/Battle.Tests/golden");

    [Theory]
    [InlineData(HUMAN, HUMAN)]
    [InlineData(HUMAN, DEVIL)]
    [InlineData(HUMAN, FUSION)]
    [InlineData(DEVIL, DEVIL)]
    [InlineData(DEVIL, FUSION)]
    [InlineData(FUSION, FUSION)]
    public void Goes_as_ever(KSGlobalEnum.RACE_TYPE a, KSGlobalEnum.RACE_TYPE b)
    {
        var file = Path.Combine(Folder, $"{a}-{b}");
        if (Environment.GetEnvironmentVariable("RENEW_MATCHES") == "1") Renew(file, a, b);

        var replay = new Replay(TestContent.Match, GameRecord.FromBase64(File.ReadAllText($"{file}.match")), BattleLog.None).Play();
        var (expected, actual) = (File.ReadAllLines($"{file}.hashes"), replay.Hashes.Select(MatchLine.Text).ToList());
        var same = expected.Zip(actual).TakeWhile(pair => pair.First == pair.Second).Count();
        Assert.True(same == expected.Length && same == actual.Count, $"another battle from turn {same} of {expected.Length} on");
    }

    private static void Renew(string file, KSGlobalEnum.RACE_TYPE a, KSGlobalEnum.RACE_TYPE b)
    {
        var duel = Matches.Random(seed: 1 + (int)a * 3 + (int)b, races: [a, b]).Play();
        Directory.CreateDirectory(Folder);
        File.WriteAllText($"{file}.match", duel.Record.ToBase64());
        File.WriteAllLines($"{file}.hashes", duel.Hashes.Select(MatchLine.Text));
    }
}
