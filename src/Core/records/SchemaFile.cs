/*
 * Parses a line-based catalogue of enumerations, codes and records, and gathers mistakes instead
 * of throwing. Parse sends every line through Line twice: the first pass takes enums and codes,
 * the second the records, whose fields can then look up any enumeration. Words splits a line; an
 * unindented one goes to Open, an indented one to Value or Field for the block that Open left
 * open. That open block is state carried from line to line, so lines must arrive in order.
 * References to records are checked last, when all names are known.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;

namespace Quorvex;

public enum SchemaType { Int, Real, Text, Flag, Ids, Enum }

/// <summary>A field. The default is an int (for enumerations too), double, string or bool; lists are always empty.</summary>
public sealed class SchemaField(string name, SchemaType type, string reference, string form, object @default, int line)
{
    public string Name { get; } = name;
    public SchemaType Type { get; } = type;

    /// <summary>The category that a list refers to, the name of the enumeration, or what a number or text refers to.</summary>
    public string Reference { get; } = reference;

    /// <summary>How a text is written, such as "date"; the content builder knows the forms.</summary>
    public string Form { get; } = form;
    /// <summary>
    /// Boxed, so a reader must unbox the exact type: an enumeration gives int, not uint.
    /// </summary>
    public object Default { get; } = @default;
    /// <summary>
    /// Kept so that checks made after the parsing can still point at the line.
    /// </summary>
    public int Line { get; } = line;
}

public sealed class SchemaRecord(string name)
{
    public string Name { get; } = name;
    public List<SchemaField> Fields { get; } = [];
}

public sealed class SchemaEnum(string name)
{
    public string Name { get; } = name;
    /// <summary>
    /// Names are unique within the list; two names may share a number.
    /// </summary>
    public List<KeyValuePair<string, int>> Values { get; } = [];
}

public sealed class SchemaError(int line, string message)
{
    /// <summary>
    /// Counted from 1.
    /// </summary>
    public int Line { get; } = line;
    public string Message { get; } = message;
}

/// <summary>
/// The catalogue content/records.schema, whose head describes its form. The record generator compiles this file too,
/// for an older framework.
/// </summary>
public sealed class SchemaFile
{
    private readonly Dictionary<string, SchemaEnum> enums = [];
    private readonly Dictionary<string, SchemaEnum> codes = [];
    private readonly Dictionary<string, SchemaRecord> records = [];
    /// <summary>
    /// Enums, codes and records share this one set, so a record cannot have the name of an
    /// enumeration.
    /// </summary>
    private readonly HashSet<string> names = [];
    /// <summary>
    /// At most one of these two is set. Open clears both at each header, so members after a
    /// rejected header are skipped and do not land in the block before it.
    /// </summary>
    private SchemaEnum? openEnum;
    private SchemaRecord? openRecord;

    private SchemaFile() { }

    public List<SchemaEnum> Enums { get; } = [];

    /// <summary>Names for plain numbers: content is written with them, the record classes keep the number.</summary>
    public List<SchemaEnum> Codes { get; } = [];
    public List<SchemaRecord> Records { get; } = [];
    public List<SchemaError> Errors { get; } = [];

    /// <summary>Reads the text to its end; lines with a mistake are left out and stand in <see cref="Errors"/>.</summary>
    public static SchemaFile Parse(string text)
    {
        var file = new SchemaFile();
        // A carriage return left at the end of a line does no harm, because Words treats it as
        // white space.
        var lines = text.Split('\n');
        // Enumerations may stand behind the records that use them.
        for (var pass = 0; pass < 2; pass++)
            for (var i = 0; i < lines.Length; i++)
                file.Line(lines[i], i + 1, enums: pass == 0);
        // Waits for both passes, since a field may refer to a record further down. A reference
        // such as A|B is checked name by name, unless the whole of it names a codes block. A
        // failed check adds an error, but the field stays in its record.
        foreach (var field in file.Records.SelectMany(record => record.Fields))
            if (field.Type != SchemaType.Enum && field.Reference != "" && !file.codes.ContainsKey(field.Reference))
                foreach (var category in field.Reference.Split('|').Where(category => !file.records.ContainsKey(category)))
                    file.Fail(field.Line, $"no record is called {category}");
        return file;
    }

    private void Line(string text, int line, bool enums)
    {
        if (Words(text) is not { } words)
        {
            // Both passes see the line, so the mistake is reported in the first alone; Open does
            // the same for bad headers.
            if (enums) Fail(line, "the text has no closing quote");
            return;
        }
        if (words.Count == 0) return;
        // There is a first character, because an empty line has no words and has returned above.
        if (text[0] is not (' ' or '\t')) Open(words, line, enums);
        else if (openEnum is not null && enums) Value(openEnum, words, line);
        else if (openRecord is not null && !enums) Field(openRecord, words, line);
    }

    private void Open(List<string> words, int line, bool enums)
    {
        (openEnum, openRecord) = (null, null);
        if (words.Count != 2 || words[0] is not ("enum" or "codes" or "record") || !IsName(words[1]))
        {
            if (enums) Fail(line, "expected: enum NAME, codes NAME, or record NAME");
            return;
        }
        // Leaves the header to the other pass: "record" in the first pass and "enum" or "codes" in
        // the second make both sides equal. Each good header thus gets to the name check once;
        // otherwise the second pass would report every name as a repeat.
        if (words[0] == "record" == enums) return;
        if (!names.Add(words[1])) Fail(line, $"{words[1]} stands here a second time");
        else if (words[0] == "codes") Codes.Add(codes[words[1]] = openEnum = new(words[1]));
        else if (enums) Enums.Add(this.enums[words[1]] = openEnum = new(words[1]));
        else Records.Add(records[words[1]] = openRecord = new(words[1]));
    }

    private void Value(SchemaEnum target, List<string> words, int line)
    {
        if (words.Count != 2 || !IsName(words[0]) || !TryInt(words[1], out var number)) Fail(line, "expected: NAME NUMBER");
        else if (target.Values.Any(value => value.Key == words[0])) Fail(line, $"{target.Name} has two values {words[0]}");
        else target.Values.Add(new(words[0], number));
    }

    private void Field(SchemaRecord target, List<string> words, int line)
    {
        // The sign must stand alone between blanks. A quoted "=" is not mistaken for it, as its
        // word still starts with the quote.
        var equals = words.IndexOf("=");
        // The words between the type and the equals sign. For Day text date Hero = "x" they are
        // date and Hero.
        var details = words.Take(equals < 0 ? words.Count : equals).Skip(2).ToList();
        var most = words.Count < 2 ? 0 : words[1] switch { "ids" or "int" => 1, "text" => 2, _ => 0 };
        // A default must be exactly one word and the last on the line. Lists need exactly three
        // words, which rules out a default for them.
        if (!IsName(words[0]) || words.Count < 2 || details.Count > most || words[1] == "ids" && words.Count != 3
            || equals >= 0 && words.Count != equals + 2)
        {
            Fail(line, "expected: NAME TYPE, NAME TYPE = DEFAULT, or NAME ids CATEGORY");
            return;
        }
        // Any other word is taken for the name of an enumeration; whether there is one is checked
        // further down.
        var type = words[1] switch
        {
            "int" => SchemaType.Int,
            "real" => SchemaType.Real,
            "text" => SchemaType.Text,
            "flag" => SchemaType.Flag,
            "ids" => SchemaType.Ids,
            _ => SchemaType.Enum,
        };
        var form = type == SchemaType.Text && details.Count > 0 ? details[0] : "";
        // A text's first detail is its form and the second its reference, so a text with one
        // detail has a form and no reference. The one detail of an int or a list is the reference.
        var reference = type == SchemaType.Enum ? words[1] : details.Skip(form == "" ? 0 : 1).FirstOrDefault() ?? "";
        var written = equals < 0 ? null : words[equals + 1];
        // This test must come before the call of Default, which looks the enumeration up without
        // checking that it exists. Blocks of codes do not count as types.
        if (type == SchemaType.Enum && !enums.ContainsKey(reference)) Fail(line, $"there is no type {reference}");
        else if (words[0] == target.Name) Fail(line, $"field {words[0]} has the name of its record");
        else if (target.Fields.Any(field => field.Name == words[0])) Fail(line, $"{target.Name} has two fields {words[0]}");
        else if (Default(type, reference, written) is not { } value) Fail(line, $"{written} is no value of type {words[1]}");
        else target.Fields.Add(new(words[0], type, reference, form, value, line));
    }

    /// <summary>
    /// Null means that the written default does not suit the type, so lists return an empty text as
    /// their placeholder. With nothing written, an enumeration gets 0, whether or not it names that
    /// value. Its values are cast to object before FirstOrDefault so that an unknown name gives
    /// null; as plain ints it would give 0 and pass as valid. A text must start with a quote, which
    /// is cut off here, so an unquoted word is refused.
    /// </summary>
    private object? Default(SchemaType type, string reference, string? written) => type switch
    {
        SchemaType.Int => written is null ? 0 : TryInt(written, out var number) ? number : null,
        SchemaType.Real => written is null ? 0.0
            : double.TryParse(written, NumberStyles.Float, CultureInfo.InvariantCulture, out var real) ? real : null,
        SchemaType.Text => written is null ? "" : written[0] == '"' ? written.Substring(1) : null,
        SchemaType.Flag => written switch { null or "false" => false, "true" => true, _ => null },
        SchemaType.Enum => written is null ? 0
            : enums[reference].Values.Where(value => value.Key == written).Select(value => (object)value.Value).FirstOrDefault(),
        _ => "",
    };

    private void Fail(int line, string message) => Errors.Add(new(line, message));

    /// <summary>
    /// Takes a sign but no blanks or separators, and fails on numbers outside the range of int.
    /// </summary>
    private static bool TryInt(string text, out int number) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);

    /// <summary>
    /// Needs a word of at least one character, which Words guarantees. A quoted text fails because
    /// of its leading quote.
    /// </summary>
    private static bool IsName(string word) =>
        (char.IsLetter(word[0]) || word[0] == '_') && word.All(letter => char.IsLetterOrDigit(letter) || letter == '_');

    /// <summary>The words before a comment. A quoted text is one word, with its first quote but without escapes; null when it has no end.</summary>
    private static List<string>? Words(string line)
    {
        var words = new List<string>();
        // A # ends the line here, but inside quotes the inner loop takes it as part of the text.
        for (var i = 0; i < line.Length && line[i] != '#'; i++)
        {
            if (char.IsWhiteSpace(line[i])) continue;
            var word = new StringBuilder().Append(line[i]);
            if (line[i] == '"')
            {
                // A backslash makes the next character count as itself, so \" does not end the
                // text and \n gives the letter n, not a line break.
                while (++i < line.Length && line[i] != '"')
                    word.Append(line[i] == '\\' && i + 1 < line.Length ? line[++i] : line[i]);
                if (i >= line.Length) return null;
            }
            else
            {
                // Looks one character ahead so that i stops on the last one of the word; the outer
                // loop then steps to the blank or the #. Thus 5#x gives the word 5.
                while (i + 1 < line.Length && !char.IsWhiteSpace(line[i + 1]) && line[i + 1] != '#')
                    word.Append(line[++i]);
            }
            words.Add(word.ToString());
        }
        return words;
    }
}
