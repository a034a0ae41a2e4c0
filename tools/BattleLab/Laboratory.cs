using System.Text.Json;

namespace Quorvex.Battle.Lab;

/// <summary>Makes the player of a seat, which plays by these settings and dice.</summary>
internal delegate SeatPlayer PlayerKind(NpcSettings settings, int seed);

/// <summary>The commands. Each writes one JSON object a line and gives the exit code of the program.</summary>
internal sealed class Laboratory(TextWriter output, TextWriter errors, PlayerKind players) : IBattleLog
{
    public const int Good = 0, Different = 1, Misused = 2;

    private const string Usage = """
        usage: BattleLab duel --a DECK --b DECK [--seed N] [--matches M] [--threads T] [--level LOW,HIGH] [--level-b LOW,HIGH] [--save FOLDER]
               BattleLab replay RECORD [--hashes FILE | --against FILE]
               BattleLab bench [--matches M]
               BattleLab balance [--part PART] [--matches M] [--seed N] [--threads T] [--level LOW,HIGH]

        DECK is the number of an opponent record (TrainingAI), or random:RACE with HUMAN, DEVIL or FUSION. The matches of a run have
        the seeds N, N + 1 and so on. --level gives the range of the rules by which computers play, --level-b that of the second one;
        without it random decks are played by the strongest.
        PART is races, levels, script, arenas, idle or teams; without it balance plays all of them, M matches for each line of figures.
        --hashes writes the hash of each turn; --against compares with such a file, or with another record. All commands take
        --content FOLDER for another built content than the game's.
        """;

    private static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web);

    public int Run(string[] args)
    {
        try
        {
            var options = new Options(args);
            Func<BattleContent, int>? command = options.Command switch
            {
                "duel" => content => DuelCommand.Run(this, content, options),
                "replay" => content => ReplayCommand.Run(this, content, options),
                "bench" => content => BenchCommand.Run(this, content, options),
                "balance" => content => BalanceCommand.Run(this, content, options),
                _ => throw new UsageException($"there is no command \"{options.Command}\""),
            };
            return command(BattleContent.Load(options.Text("content", ContentFolder.Path), this));
        }
        catch (Exception error) when (error is UsageException or UnknownDeckException)
        {
            errors.WriteLine($"{error.Message}\n\n{Usage}");
            return Misused;
        }
        catch (Exception error)
        {
            // A file that cannot be read explains itself. Anything else is a fault of a rule, whose place matters.
            errors.WriteLine(error is IOException or InvalidDataException or UnauthorizedAccessException ? error.Message : error);
            return Different;
        }
    }

    public void Print(object line) => output.WriteLine(JsonSerializer.Serialize(line, Json));

    /// <param name="rival">Plays side 1 in place of the computer.</param>
    public Duel Duel(BattleContent content, MatchPlan plan, SeatPlayer? rival = null)
    {
        return new(content, plan.Record, Player, this) { KeepsHashes = false };

        Action Player(IReadOnlyList<PlayerControl> controls, int seat)
        {
            var player = controls[seat].Seat.Side == 1 && rival is not null ? rival : players(plan.Settings[seat], plan.Record.RandomSeed * 2 + seat);
            return player(controls, seat);
        }
    }

    void IBattleLog.Write(string line)
    {
        lock (errors) errors.WriteLine(line);
    }
}
