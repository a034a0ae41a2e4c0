namespace Quorvex.Content;

/// <summary>Checks every kind of content and writes what the game loads, but only when there is no mistake.</summary>
internal static class ContentBuild
{
    public static MistakeList Run(string source, string output)
    {
        var mistakes = new MistakeList();
        var records = RecordBuilder.Build(source, mistakes);
        var battle = records is null ? null : BattleFiles.Build(source, records, mistakes);
        if (mistakes.Count > 0) return mistakes;

        Save(Path.Combine(output, BattleFiles.UnitsFile), battle!.Units);
        Save(Path.Combine(output, BattleFiles.StageFile), battle.Stage);
        Save(Path.Combine(output, ContentFolder.DataSheet), records!.ToSheet()); // the last one: its time tells the build what is done
        return mistakes;
    }

    /// <summary>Puts the file in place in one step: a game that starts meanwhile finds the old one or the new one whole.</summary>
    private static void Save(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var unfinished = $"{path}.{Environment.ProcessId}";
        File.WriteAllBytes(unfinished, bytes);
        File.Move(unfinished, path, overwrite: true);
    }
}
