namespace Quorvex.Game;

/// <summary>All that may stand behind `./play`. Whoever gets another word reads these.</summary>
public static class StartWords
{
    private const string Help = "--help", Check = "--check", Optional = "[";

    private static readonly (string Word, string Value, string Meaning)[] All =
    [
        ("--town", "", "without the tutorial"),
        ("--link", "ADDRESS", "accepts an invitation"),
        ("--profile", "NAME", "another player, with a server of his own"),
        ("--with", "PROFILE", "plays on the server of that profile"),
        ("--size", "720x1280", "of the window"),
        ("--time-offset", "SECONDS", "moves the date; or a file that holds them"),
        ("--server", "FILE", "plays on the server whose ports it holds"),
        ("--match", "KIND", "such as NormalGame2v2; the number of a running match, or \"replay\""),
        ("--auto", "", "the computer plays in that match"),
        ("--log", "", "keeps what battles report in a file"),
        ("--gallery", "[WINDOW]", "all that screens are made of, or that window"),
        ("--play", "", "a battle without a server"),
        ("--watch", "", "one between two computer players"),
        ("--replay", "FILE", "a recorded one"),
        ("--seat", "0|1", "the side from which it is seen"),
        ("--seed", "NUMBER", "chooses match and stage"),
        ("--decks", "A:B", "races, or numbers of opponents"),
        ("--speed", "FACTOR", "how fast it goes"),
        ("--matches", "NUMBER", "so many, one after the other"),
        ("--save", "FILE", "keeps the last one"),
        ("--hashes", "FILE", "keeps the hash of each of its turns"),
        (Help, "", "this list"),
    ];

    private static string List => string.Join('\n', All.Select(static one => $"  {$"{one.Word} {one.Value}",-24}{one.Meaning}"));

    /// <summary>Answers whoever asks what to write, or has written something else; null lets the game begin.</summary>
    public static int? Answer(string[] args)
    {
        if (args.Contains(Help))
            Console.WriteLine(List);
        else if (Unknown(args) is { } word)
            Console.Error.WriteLine($"There is no \"{word}\", only:\n{List}");
        else
            return args.Contains(Check) ? 0 : null;
        return args.Contains(Help) ? 0 : 1;
    }

    private static string? Unknown(string[] args)
    {
        for (var i = 0; i < args.Length; i++)
        {
            if (args[i] == Check) continue;
            if (Array.Find(All, one => one.Word == args[i]) is not { Word: not null } known) return args[i];
            // A value may look like a word, as in --time-offset -60; an optional one does not.
            if (known.Value.StartsWith(Optional, StringComparison.Ordinal) ? i + 1 < args.Length && !args[i + 1].StartsWith('-') : known.Value.Length > 0) i++;
        }
        return null;
    }
}
