using System.Text.Json.Nodes;

namespace Battle.Tests;

/// <summary>
/// A battle on the match content with a computer player on seat 0 and nobody on the others. Its hand is 101 (fighter, 2 crystals),
/// 104 (heavy, 5), 107 (spell, 3) and 109 (shooter, 2, which turns into 110); 103 comes next.
/// </summary>
internal sealed class ComputerBattle
{
    private static readonly int[] Deck = [101, 104, 107, 109, 103, 102, 105, 106];

    /// <param name="records">More records. What card 101 names by CardStrategy are the player's rules.</param>
    public ComputerBattle(params string[] records)
    {
        var content = TestContent.BuildMatch(null, records);
        Battle = new(content);
        foreach (var player in Sim.Data.Players.Take(2))
            QXBattleData.Fill(player, new() { Deck = [.. Deck.Select(id => new QXNetCardData(id, 1, true))] }, content);
        Sim.Data.ResetDeckMap(content, null);
        Sim.Begin();
        Controls = [new(Sim, new(0), localHuman: false), new(Sim, new(1), localHuman: false)];
    }

    public TestBattle Battle { get; }
    public BattleSim Sim => Battle.Sim;
    public PlayerControl[] Controls { get; }

    /// <summary>A computer player of levels 0 to 9.</summary>
    public QXNPCAI Computer() => new(Controls, own: 0, opponent: 1, new(0, 9), seed: 1);

    /// <summary>Lets it think for some frames in which nothing else happens, and gives what it did.</summary>
    public List<(int Frame, KSLSAction Action)> Watch(QXNPCAI computer, int frames)
    {
        var seen = new List<(int, KSLSAction)>();
        for (var frame = 1; frame <= frames; frame++)
        {
            computer.Work();
            seen.AddRange(Battle.Sent.Select(action => (frame, action)));
            Battle.Sent.Clear();
        }
        return seen;
    }

    /// <summary>The rules 1, 2 ..., each without a condition unless it names one.</summary>
    public static string Rules(string rules, string conditions = "{}", string positions = "{}")
    {
        var list = JsonNode.Parse($"[{rules}]")!.AsArray().Select(rule => rule!.DeepClone()).ToList();
        return new JsonObject
        {
            ["Card"] = new JsonObject { ["101"] = new JsonObject { ["CardStrategy"] = string.Join(' ', Enumerable.Range(1, list.Count)) } },
            ["StrategySetting"] = new JsonObject(list.Select((rule, i) => KeyValuePair.Create($"{i + 1}", (JsonNode?)rule))),
            ["StrategyCondition"] = JsonNode.Parse(conditions),
            ["StrategyPosition"] = JsonNode.Parse(positions),
        }.ToJsonString();
    }
}
