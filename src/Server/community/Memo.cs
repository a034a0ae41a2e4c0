using System.Text.Json;

namespace Quorvex.Server;

/// <summary>Plain data that the server alone keeps, as one text: of a player on a subject, or in a record of its own.</summary>
internal static class Memo
{
    private const string Text = "Text";

    /// <summary>What was kept last, or the beginning of it.</summary>
    public static T Read<T>(Player player, string subject) where T : new() => Read<T>(player.Secret(subject));

    public static T Read<T>(CoreObjectProxy? record) where T : new() =>
        record?.getAttribute(Text).ToString() is { Length: > 0 } text ? JsonSerializer.Deserialize<T>(text)! : new();

    public static void Write<T>(World world, Player player, string subject, T memo) => Write(world.Changes.Secret(player, subject), memo);

    public static void Write<T>(CoreObjectProxy record, T memo) => record.setAttribute(Text, JsonSerializer.Serialize(memo));
}
