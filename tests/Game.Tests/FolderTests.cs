using System.Text.RegularExpressions;

namespace Game.Tests;

/// <summary>The folders of the client stand in a row, and each knows only those before it. The compiler knows no folders, so the sources are read.</summary>
public sealed partial class FolderTests
{
    private static readonly string Source = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../src/Game"));

    private static readonly string[] Row = ["app", "client", "services", "cards", "battle", "lobby", "tutorial", "initial", "trials"];

    [Fact]
    public void No_folder_looks_ahead()
    {
        Assert.Equal(Row.Order(), Directory.GetDirectories(Source).Select(Path.GetFileName).Order());
        var files = Row.SelectMany((folder, place) =>
            from path in Directory.GetFiles(Path.Combine(Source, folder), "*.cs", SearchOption.AllDirectories)
            select (place, path, code: Silent().Replace(File.ReadAllText(path), text => new string('\n', text.Value.Count('\n'))))).ToList();
        var homes = new Dictionary<string, int>();
        foreach (var (place, _, code) in files)
            foreach (Match type in Type().Matches(code))
                homes[type.Groups[1].Value] = place;
        string[] ahead =
        [
            .. from file in files
               from word in Word().Matches(file.code)
               where homes.GetValueOrDefault(word.Value) > file.place
               let line = file.code.AsSpan(0, word.Index).Count('\n') + 1
               select $"{Path.GetRelativePath(Source, file.path)}:{line} {word.Value} of {Row[homes[word.Value]]}",
        ];
        Assert.True(ahead.Length == 0, $"""
            A folder of src/Game may use only those before it: {string.Join(", ", Row)}.
            Move the file, or let the later folder hand over what the earlier one needs (a value, a signal, a base class):
            {string.Join('\n', ahead)}
            """);
    }

    /// <summary>Comments, texts and characters.</summary>
    [GeneratedRegex("""//.*|/\*[\s\S]*?\*/|"{3}[\s\S]*?"{3}|"(\\.|[^"\\])*"|'(\\.|[^'\\])+'""")]
    private static partial Regex Silent();

    /// <summary>Those inside of others stand further right.</summary>
    [GeneratedRegex(@"^(?:[a-z]+ )*(?:class|struct|interface|enum|record) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Type();

    /// <summary>What follows a dot is a member, and what stands before a bracket without "new" is a method.</summary>
    [GeneratedRegex(@"(?<=new )\w+|(?<![\w.])[A-Z]\w+\b(?!\()")]
    private static partial Regex Word();
}
