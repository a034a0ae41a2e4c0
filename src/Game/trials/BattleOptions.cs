using System.Globalization;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// Sets up a match from the command line, for trying things out: --watch lets two computer players fight, --play is one's
/// own, --replay FILE shows a recorded one. --seat 1 looks from the other side. --seed N chooses match and stage, --decks A:B
/// what is played; a deck is a race, or the number of an opponent record. --speed X, --matches N; --save FILE and --hashes
/// FILE keep the last one for BattleLab.
/// </summary>
public sealed class BattleOptions
{
    private readonly Dictionary<string, string> values = [];

    private BattleOptions() { }

    /// <summary>Null when the command line asks for no match.</summary>
    /// <exception cref="ArgumentException">It asks for a match that cannot be shown.</exception>
    public static BattleOptions? Read(string[] args)
    {
        var options = new BattleOptions();
        for (var i = 0; i < args.Length; i++)
            if (args[i] is "--seat" or "--seed" or "--decks" or "--replay" or "--speed" or "--hashes" or "--save" or "--matches") options.values[args[i]] = args.ElementAtOrDefault(i + 1) ?? "";
            else if (args[i] is "--watch" or "--play") options.values[args[i]] = "";
        if (!options.values.ContainsKey("--watch") && !options.values.ContainsKey("--play") && !options.values.ContainsKey("--replay")) return null;
        options.Check();
        return options;
    }

    /// <summary>The user plays himself.</summary>
    public bool IsPlayed => values.ContainsKey("--play");

    public int Matches => Number("--matches", 1);
    public double Speed => double.TryParse(values.GetValueOrDefault("--speed"), CultureInfo.InvariantCulture, out var speed) ? speed : 1;

    /// <summary>Where the hash of each turn goes, for the laboratory.</summary>
    public string? Hashes => values.GetValueOrDefault("--hashes");

    /// <summary>Where the record of the match goes, for --replay and the laboratory.</summary>
    public string? Save => values.GetValueOrDefault("--save");

    /// <param name="match">The first is 0; each has a seed of its own.</param>
    public void SetUp(int match)
    {
        var (content, data) = (ClientBattleContent.Current, QXBattleData.Instance);
        var seat = new QXBattlePlayerID(Number("--seat", 0));
        if (values.TryGetValue("--replay", out var file))
        {
            var stored = GameRecord.Read(File.ReadAllBytes(file));
            data.Reset(content, stored, seat);
            data.Record = stored;
            return;
        }
        var seed = Number("--seed", Rnd.Range(1, int.MaxValue / 4)) + match;
        string[] races = ["HUMAN", "DEVIL", "FUSION"];
        var names = values.GetValueOrDefault("--decks")?.Split(':') ?? [races[seed % 3], races[seed / 3 % 3]];
        var decks = new Decks(content);
        if (names.Length != QXBattlePlayerID.MaxPlayers) names = [names[0], names[^1]];
        var seats = names.Select((name, i) => Deck(name, seed * 2 + i)).ToArray();
        var players = new QXNetPlayerDataPack { Players = [.. seats.Select(player => player.Player)] };
        // Of this type, because its number chooses the stage.
        var record = new GameRecord { PlayerCount = seats.Length, MatchID = seed, MatchType = MatchType.NonMatchGame, RandomSeed = seed, Players = players };
        data.Reset(content, record, seat);
        data.PlayMode = QXBattleData.Mode.Single;
        (data.StandIn, data.Opponent) = (IsPlayed ? null : seats[0].Settings, seats[IsPlayed ? seat.Opponent.Index : 1].Settings);

        (QXNetPlayerData Player, NpcSettings Settings) Deck(string name, int dice) =>
            decks.Read(int.TryParse(name, CultureInfo.InvariantCulture, out _) ? name : $"random:{name}", dice, null);
    }

    /// <summary>Mistakes are told before there is a window, which would stay empty.</summary>
    private void Check()
    {
        foreach (var name in values.GetValueOrDefault("--decks")?.Split(':') ?? [])
            if (!int.TryParse(name, CultureInfo.InvariantCulture, out _) && !Decks.IsRace(name, out _))
                throw new ArgumentException($"--decks: there is no race \"{name}\"");
        if (!values.TryGetValue("--replay", out var file)) return;
        try
        {
            GameRecord.Read(File.ReadAllBytes(file));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or ArgumentException)
        {
            throw new ArgumentException($"--replay: {error.Message}", error);
        }
    }

    private int Number(string name, int otherwise) =>
        int.TryParse(values.GetValueOrDefault(name), CultureInfo.InvariantCulture, out var number) ? number : otherwise;
}
