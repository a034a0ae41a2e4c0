namespace Quorvex;

/// <summary>Fields whose values open an account or a match: no text made for people shows them.</summary>
internal static class SecretFields
{
    private static readonly HashSet<string> Names =
        ["RCode", "TransferCode", "NotificationToken", "GameOnPlayerToken", "GameOnSessionID", "Password"];

    public static string Mask(string field, CoreValue value) =>
        Names.Contains(field) && value.ToString().Length > 0 ? "***"
        : value.ToCoreIDs() is { } list ? $"[{string.Join(' ', list)}]"
        : value.ToString();
}
