/*
 * Tests SchemaFile.Parse on small texts, without a store. One text shows the forms a field can
 * take; the other tests plant a single mistake and look for its line in Errors. Parse collects
 * mistakes instead of throwing, so the tests can also check that reading went on after one.
 */
namespace Core.Tests;

public class SchemaFileTests
{
    [Fact]
    public void Fields_have_types_references_and_defaults()
    {
        // In a raw string the backslashes reach the parser as they stand, so it has to undo the
        // escapes itself. A # inside quotes belongs to the text, and EKind is used before it is
        // declared.
        var file = SchemaFile.Parse("""
            record Card     # a comment
              Count int = -3
              Speed real = 0.5
              Rules text = "{\"a\": [1, 2]} # \\"
              Open flag = true
              Others ids Card
              Kind EKind = Rare
              Level int LEVELS = 2
              Call int Card|Skill
              Wanted text date
              Skills text ids Skill = "1 2"
            record Skill
            codes LEVELS
              LOW 1
              HIGH 2
            enum EKind
              Common 1
              Rare 5
            """);
        Assert.Empty(file.Errors);
        // The columns are type, form, reference and default. The default Rare becomes its number
        // 5, a missing default becomes 0 or an empty text, and a reference to several records
        // stays as written.
        Assert.Equal(
            [
                ("Int", "", "", -3), ("Real", "", "", 0.5), ("Text", "", "", "{\"a\": [1, 2]} # \\"), ("Flag", "", "", true),
                ("Ids", "", "Card", ""), ("Enum", "", "EKind", 5), ("Int", "", "LEVELS", 2), ("Int", "", "Card|Skill", 0),
                ("Text", "date", "", ""), ("Text", "ids", "Skill", "1 2"),
            ],
            file.Records[0].Fields.Select(field => (field.Type.ToString(), field.Form, field.Reference, field.Default)));
        Assert.Equal(["EKind"], file.Enums.Select(type => type.Name)); // codes make no type
    }

    /// <summary>
    /// Among the less obvious cases, 99999999999 does not fit an int, "First int" repeats a field,
    /// and "Card int" names a field like its own record.
    /// </summary>
    [Theory]
    [InlineData("Count")]
    [InlineData("Count integer")]
    [InlineData("Count int = 1.5")]
    [InlineData("Count int 5")]
    [InlineData("Count int = 99999999999")]
    [InlineData("Title text = none")]
    [InlineData("Title text = \"none")]
    [InlineData("Open flag = 1")]
    [InlineData("Kind EKind = Epic")]
    [InlineData("Others ids Nobody")]
    [InlineData("Others int Card|Nobody")]
    [InlineData("Others text ids Nobody")]
    [InlineData("Speed real Card")]
    [InlineData("Others ids")]
    [InlineData("First int")]
    [InlineData("Card int")]
    [InlineData("two-words int")]
    public void Mistakes_are_reported_at_their_line(string field)
    {
        var file = SchemaFile.Parse($"enum EKind\n  Common 1\n\nrecord Card\n  First int\n  {field}\n  Last int\n");
        Assert.Equal(6, Assert.Single(file.Errors).Line);
        Assert.Equal("Last", file.Records[0].Fields[^1].Name);
    }

    [Theory]
    [InlineData("record Card")]
    [InlineData("table Town")]
    [InlineData("record")]
    [InlineData("enum Card")]
    public void Mistakes_between_records_too(string line) =>
        Assert.Contains(SchemaFile.Parse($"record Card\n  First int\n{line}\n").Errors, error => error.Line is 1 or 3);
}
