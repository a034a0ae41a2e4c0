namespace Quorvex.Content;

/// <summary>A line of a source file; the path is relative to the content folder, with slashes.</summary>
internal readonly record struct Place(string File, int Line);

/// <summary>Something wrong in the content, told to the person who wrote it.</summary>
internal sealed record Mistake(string File, int Line, string Text)
{
    /// <summary>The form that MSBuild and editors understand.</summary>
    public string Report(string folder, string severity = "error") =>
        $"{Path.GetFullPath(Path.Combine(folder, File))}({Line}): {severity}: {Text}";
}

/// <summary>All mistakes of a run: every kind of content adds its own and goes on.</summary>
internal sealed class MistakeList : List<Mistake>
{
    /// <summary>What looks odd but may be meant; the content is built all the same.</summary>
    public List<Mistake> Warnings { get; } = [];

    /// <summary>One line may be read for many records; its mistake is told once.</summary>
    public void Add(Place place, string text)
    {
        var mistake = new Mistake(place.File, place.Line, text);
        if (!Contains(mistake)) Add(mistake);
    }
}
