using System.Globalization;

namespace Quorvex;

public sealed record EngineOptions
{
    /// <summary>Data folder, profile and content. Without it nothing is read or stored, as in most tests.</summary>
    public PlatformOptions? Platform { get; init; }

    /// <summary>Where time comes from: the system's clock with a display, else one that moves only with the frames.</summary>
    public ITimeSource? Clock { get; init; }
    public string Title { get; init; } = "";

    /// <summary>The drawing that stands for the program on the desktop.</summary>
    public string Icon { get; init; } = "";

    /// <summary>Window size in pixels.</summary>
    public (int Width, int Height) Size { get; init; } = (720, 1280);

    /// <summary>The size is somebody's wish; else only its shape counts, and the player's window keeps the size he gave it.</summary>
    public bool IsSizeFixed { get; init; }

    /// <summary>Tells the date.</summary>
    public TimeProvider Calendar { get; init; } = TimeProvider.System;

    /// <summary>
    /// These options as changed on the command line: --profile NAME, --size 720x1280, --time-offset SECONDS|FILE. What else
    /// stands there is the program's own.
    /// </summary>
    /// <exception cref="ArgumentException">An option lacks its value or has a wrong one.</exception>
    public EngineOptions With(string[] args)
    {
        var options = this;
        for (var i = 0; i < args.Length; i++)
        {
            var value = i + 1 < args.Length ? args[i + 1] : "";
            options = args[i] switch
            {
                "--profile" => options with { Platform = (options.Platform ?? new()) with { Profile = value } },
                "--size" => options with { Size = ReadSize(value) ?? throw Wrong(args[i], "such as 720x1280"), IsSizeFixed = true },
                "--time-offset" => options with { Calendar = value.Length > 0 ? new ShiftedTime(value) : throw Wrong(args[i], "in seconds, or a file that holds it") },
                _ => options,
            };
        }
        return options;
    }

    private static (int, int)? ReadSize(string text) =>
        text.Split('x') is [var width, var height] && int.TryParse(width, NumberStyles.None, CultureInfo.InvariantCulture, out var w) &&
        int.TryParse(height, NumberStyles.None, CultureInfo.InvariantCulture, out var h) && w is >= 90 and <= 8192 && h is >= 160 and <= 8192 ? (w, h) : null;

    private static ArgumentException Wrong(string option, string form) => new($"{option} needs a value {form}");
}
