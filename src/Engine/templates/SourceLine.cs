namespace Quorvex;

/// <summary>A line of a content file; the path is relative to the content folder, with slashes.</summary>
public readonly record struct SourceLine(string File, int Line)
{
    public override string ToString() => $"{File}({Line})";
}

/// <summary>Takes a mistake in a content file. The reader goes on without what is wrong.</summary>
public delegate void MistakeReport(SourceLine place, string text);
