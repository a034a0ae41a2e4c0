using System.Globalization;

namespace Quorvex.Game;

/// <summary>What was asked for on the command line, beside the engine's own options. For trying things out.</summary>
public sealed record StartOptions
{
    public static StartOptions Current { get; set; } = new();

    /// <summary>--gallery: shows parts and windows in place of the game.</summary>
    public bool IsGallery { get; init; }

    /// <summary>--watch: the computer plays both sides.</summary>
    public bool IsWatching { get; init; }

    /// <summary>--seed N: offline battles roll the same dice every time.</summary>
    public int? Seed { get; init; }

    /// <summary>--decks A,B: the own deck and the opponent's, as numbers of TrainingAI records.</summary>
    public (int Own, int Opponent)? Decks { get; init; }

    /// <summary>--replay FILE: shows a recorded match.</summary>
    public string? Replay { get; init; }

    /// <summary>The program goes straight to a battle.</summary>
    public bool IsBattle => IsWatching || Decks is not null || Replay is not null;

    /// <exception cref="ArgumentException">An option lacks its value or has a wrong one.</exception>
    public static StartOptions Read(string[] args)
    {
        var options = new StartOptions();
        for (var i = 0; i < args.Length; i++)
        {
            var value = i + 1 < args.Length ? args[i + 1] : "";
            options = args[i] switch
            {
                "--gallery" => options with { IsGallery = true },
                "--watch" => options with { IsWatching = true },
                "--seed" => options with { Seed = Number(value) ?? throw Wrong(args[i], "a whole number") },
                "--decks" => options with
                {
                    Decks = value.Split(',') is [var own, var opponent] && Number(own) is { } a && Number(opponent) is { } b
                        ? (a, b) : throw Wrong(args[i], "two numbers, such as 101,204"),
                },
                "--replay" => options with { Replay = File.Exists(value) ? value : throw Wrong(args[i], "a recorded match") },
                _ => options,
            };
        }
        return options;
    }

    private static int? Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;

    private static ArgumentException Wrong(string option, string expected) => new($"{option} needs {expected}");
}
