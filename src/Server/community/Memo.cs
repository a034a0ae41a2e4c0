using System.Text.Json;

namespace Quorvex.Server;

/// <summary>Plain data that the server alone keeps of a player: one text a subject.</summary>
internal static class Memo
{
    private const string Text = "Text";

    /// <summary>What was kept last, or the beginning of it.</summary>
    public static T Read<T>(Player player, string subject) where T : new() =>
        player.Secret(subject)?.getAttribute(Text).ToString() is { Length: > 0 } text ? JsonSerializer.Deserialize<T>(text)! : new();

    public static void Write<T>(World world, Player player, string subject, T memo) =>
        world.Changes.Secret(player, subject).setAttribute(Text, JsonSerializer.Serialize(memo));
}
