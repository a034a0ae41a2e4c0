using System.Text.Json.Nodes;
using Quorvex.Battle.Lab;

namespace Battle.Tests;

/// <summary>The commands of BattleLab, as a person types them.</summary>
public sealed class LaboratoryTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("lab").FullName;

    public LaboratoryTests() => TestContent.SaveMatch(Path.Combine(folder, "content"));

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_saved_match_replays_and_the_first_difference_is_named()
    {
        var duels = Run(0, $"duel --a random:human --b random:FUSION --seed 7 --matches 2 --threads 2 --save {folder}");
        Assert.Equal([7, 8], duels.Select(line => (int)line["seed"]!));
        Assert.Equal(duels[0].ToJsonString(), Run(0, $"replay {folder}/7.match --hashes {folder}/7.hashes")[0].ToJsonString());
        Assert.True((bool)Run(0, $"replay {folder}/7.match --against {folder}/7.hashes")[0]["equal"]!);
        Assert.True((bool)Run(0, $"replay {folder}/7.match --against {folder}/7.match")[0]["equal"]!);

        // The same match without one of its plays.
        var record = GameRecord.Read(File.ReadAllBytes($"{folder}/7.match"));
        var play = record.Turns.FindIndex(turn => turn.Count > 0 && turn[0].ActionType == KSLSAction.CardDeploy);
        record.Turns[play] = KSLSActionList.Empty;
        File.WriteAllText($"{folder}/other.match", record.ToBase64());
        var difference = Run(1, $"replay {folder}/7.match --against {folder}/other.match")[0];
        Assert.Equal(play + 1, (int)difference["turn"]!);
        Assert.NotEqual((string?)difference["here"], (string?)difference["there"]);
        difference = Run(1, $"replay {folder}/other.match --against {folder}/7.hashes")[0];
        Assert.Equal(play + 1, (int)difference["turn"]!);
        Assert.Contains(" = ", File.ReadAllText((string)difference["dump"]!));
    }

    [Fact]
    public void Balance_counts_every_card_and_pair()
    {
        var lines = Run(0, "balance --matches 36 --threads 4");
        Assert.Equal(3, lines.Count(line => line["races"] is not null));
        Assert.Equal(9, lines.Count(line => line["card"] is not null));
        Assert.Equal(6, lines.Count(line => line["team"] is not null));
        Assert.All(lines.Where(line => line["matches"] is not null), line => Assert.True((double)line["cardsPerMinute"]! > 0));
        Assert.True((long)Run(0, "bench --matches 2")[0]["framesPerSecond"]! > 0);
    }

    [Theory]
    [InlineData(2, "")]
    [InlineData(2, "dual")]
    [InlineData(2, "duel --a random:HUMAN")]
    [InlineData(2, "duel --a random:ORC --b 1")]
    [InlineData(2, "duel --a random:HUMAN --b 77")]
    [InlineData(2, "duel --a random:HUMAN --b random:HUMAN --matches 0")]
    [InlineData(2, "duel --a random:HUMAN --b random:HUMAN --level 5")]
    [InlineData(1, "replay nowhere.match")]
    public void A_mistake_ends_with_its_code(int code, string command) => Assert.Empty(Run(code, command));

    private JsonObject[] Run(int code, string command)
    {
        var output = new StringWriter();
        var args = $"{command} --content {folder}/content".Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal(code, new Laboratory(output, TextWriter.Null, Matches.AnythingLegal).Run(args));
        return [.. output.ToString().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries).Select(line => JsonNode.Parse(line)!.AsObject())];
    }
}
