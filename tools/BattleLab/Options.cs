using System.Globalization;

namespace Quorvex.Battle.Lab;

internal sealed class UsageException(string message) : Exception(message);

/// <summary>A command, its argument and options such as "--seed 7".</summary>
internal sealed class Options
{
    private static readonly string[] Known = ["a", "b", "seed", "matches", "threads", "level", "level-b", "part", "save", "hashes", "against", "content"];

    private readonly Dictionary<string, string> values = [];

    public Options(string[] args)
    {
        for (var i = 0; i < args.Length; i++)
            if (!args[i].StartsWith("--", StringComparison.Ordinal))
            {
                if (Command == "") Command = args[i];
                else if (Argument == "") Argument = args[i];
                else throw new UsageException($"\"{args[i]}\" is one too many");
            }
            else if (!Known.Contains(args[i][2..])) throw new UsageException($"there is no option {args[i]}");
            else if (i + 1 == args.Length) throw new UsageException($"{args[i]} needs a value");
            else values[args[i][2..]] = args[++i];
    }

    public string Command { get; } = "";
    public string Argument { get; } = "";

    public string? Text(string name) => values.GetValueOrDefault(name);
    public string Text(string name, string otherwise) => Text(name) ?? otherwise;
    public string Needed(string name) => Text(name) ?? throw new UsageException($"--{name} is missing");

    public int Number(string name, int otherwise, int least = int.MinValue) => Text(name) is not { } text ? otherwise
        : int.TryParse(text, CultureInfo.InvariantCulture, out var number) && number >= least ? number
        : throw new UsageException($"--{name} cannot be {text}");

    /// <summary>The range of rules for computer players, if one is given.</summary>
    public NpcSettings? Level(string name)
    {
        if (Text(name) is not { } text) return null;
        return text.Split(',') is [var low, var high] && int.TryParse(low, CultureInfo.InvariantCulture, out var from)
            && int.TryParse(high, CultureInfo.InvariantCulture, out var to) && from <= to
            ? new(from, to) : throw new UsageException($"--{name} is LOW,HIGH, not {text}");
    }
}
