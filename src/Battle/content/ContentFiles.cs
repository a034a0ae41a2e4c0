using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quorvex.Battle;

/// <summary>battle/units.json as it stands: behaviours by kind, then units and projectiles by their numbers.</summary>
internal sealed class UnitsFile
{
    public Dictionary<string, Dictionary<string, JsonElement[]>> Kinds { get; init; } = [];
    public Dictionary<int, Unit> Units { get; init; } = [];
    public Dictionary<int, ProjectileKind> Projectiles { get; init; } = [];

    public sealed class Unit
    {
        public required string Kind { get; init; }
        public required double Radius { get; init; }

        /// <summary>Frames from the start of an attack to its hit.</summary>
        public int Hit { get; init; }

        /// <summary>Columns and rows of cells that a building covers.</summary>
        public int[]? Size { get; init; }
        public int Seats { get; init; }
        public double[] Summon { get; init; } = [0, 0];

        /// <summary>The lengths of the states' clips, in frames.</summary>
        public Dictionary<string, int> Clips { get; init; } = [];

        /// <summary>States that the unit has beside those of its kind, or in their place.</summary>
        public Dictionary<string, JsonElement[]> States { get; init; } = [];
    }
}

/// <summary>battle/stage.json as it stands.</summary>
internal sealed class StageFile
{
    /// <summary>Columns and rows.</summary>
    public required int[] Size { get; init; }

    /// <summary>The middle rows, the lower one first: a "~" for water, a "=" for a bridge. Without a river all is land.</summary>
    public string[] River { get; init; } = [];

    /// <summary>Three lists of rectangles [left, low, right, high], closed while 0, 1 or 2 goals are scored.</summary>
    public required int[][][] Closed { get; init; }

    /// <summary>A point [x, z] for each side.</summary>
    public required double[][] MagicStarts { get; init; }
}

internal static class ContentJson
{
    public static JsonSerializerOptions Options { get; } = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
        Converters = { new JsonStringEnumConverter() },
    };

    public static T Parse<T>(ReadOnlySpan<byte> json) => JsonSerializer.Deserialize<T>(json, Options) ?? throw new JsonException($"no {typeof(T).Name}");

    public static FVector3 Point(double[] xz) => new(new FInt32((float)xz[0]), 0, new FInt32((float)xz[1]));
}
