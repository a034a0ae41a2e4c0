using System.Text.Json;

namespace Quorvex.Content;

/// <summary>The texts that players read. Content may give the English one in place of a reference.</summary>
internal static class Texts
{
    public const string Category = "String";
    public const string English = "en_us";

    public static bool IsNew(SchemaField field, Node value) =>
        field.Reference == Category && value is { Kind: JsonValueKind.String, Text: not "" } && !value.Text.StartsWith('@')
        && !(field.Type == SchemaType.Text && value.Text.All(letter => char.IsAsciiDigit(letter) || letter == ' '));
}
