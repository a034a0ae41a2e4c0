using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Quorvex.Content;

/// <summary>
/// Fills the texts of other languages. content/languages has a file for each, named by its column, with the English text before
/// the other one. What it lacks stays English, and is written into a file of the output, ready to be filled in.
/// </summary>
internal static partial class Languages
{
    public const string Folder = "languages/";

    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static void Fill(string source, RecordSet records, MistakeList mistakes)
    {
        var folder = Path.Combine(source, Folder);
        foreach (var path in Directory.Exists(folder) ? Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal) : Enumerable.Empty<string>())
            if (JsonSource.Read(source, Folder + Path.GetFileName(path), mistakes) is { } texts)
                Fill(Path.GetFileNameWithoutExtension(path), texts, records, mistakes);
    }

    /// <summary>The texts that a language lacks.</summary>
    public static void SaveMissing(string source, string output, RecordSet records)
    {
        foreach (var path in Directory.Exists(Path.Combine(source, Folder)) ? Directory.GetFiles(Path.Combine(source, Folder), "*.json") : [])
        {
            var locale = Path.GetFileNameWithoutExtension(path);
            var missing = TextsOf(records).Where(text => text.en_us.Length > 0 && text.getAttribute(locale).ToString().Length == 0)
                .Select(text => text.en_us).Distinct().ToDictionary(text => text, _ => "");
            Directory.CreateDirectory(Path.Combine(output, Folder));
            File.WriteAllText(Path.Combine(output, Folder, $"{locale}.missing.json"), JsonSerializer.Serialize(missing, Readable));
        }
    }

    private static void Fill(string locale, Node texts, RecordSet records, MistakeList mistakes)
    {
        var known = new Dictionary<string, Member>();
        foreach (var member in texts.Members)
            if (!known.TryAdd(member.Name, member))
                mistakes.Add(member.Place, "this text is translated twice");
            else if (!Holes(member.Name).SequenceEqual(Holes(member.Value.Text)))
                mistakes.Add(member.Place, "the translation has other placeholders than the English text");
        foreach (var text in TextsOf(records))
            if (known.TryGetValue(text.en_us, out var translated) && text.getAttribute(locale).ToString().Length == 0)
                text.setAttribute(locale, translated.Value.Text);
    }

    private static IEnumerable<AutoGen.String> TextsOf(RecordSet records) =>
        records.Drafts.Where(draft => draft.ID.Category == Texts.Category).Select(draft => records.Store.getCoreObject<AutoGen.String>(draft.ID.ID)).OfType<AutoGen.String>();

    private static IEnumerable<string> Holes(string text) => Hole.Matches(text).Select(hole => hole.Value).Order(StringComparer.Ordinal);

    [GeneratedRegex(@"\{\d[^}]*\}")]
    private static partial Regex Hole { get; }
}
