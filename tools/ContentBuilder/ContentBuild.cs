namespace Quorvex.Content;

/// <summary>Checks every kind of content and writes what the game loads, but only when there is no mistake.</summary>
internal static class ContentBuild
{
    public static MistakeList Run(string source, string output)
    {
        var mistakes = new MistakeList();
        var records = RecordBuilder.Build(source, mistakes);
        var battle = records is null ? null : BattleFiles.Build(source, records, mistakes);
        var (meshes, figures, effects) = FigureFiles.Build(source, output, mistakes);
        if (battle is not null) new CardRules(records!, battle.Content, figures, mistakes).Check();
        var templates = new TemplateSources(source, (place, text) => mistakes.Add(new Place(place.File, place.Line), text),
            records is null ? null : new References(records, mistakes), [.. effects]);
        var bundles = BundleSources.Read(source, templates, records is null ? null : new(records, templates, figures, mistakes));
        if (battle is not null) new EffectRules(records!, battle.Content, mistakes).Check(templates);
        if (records is not null) EconomyRules.Check(records, bundles, mistakes);
        var package = bundles.Single(bundle => bundle.Name == BundleSources.Package);
        FontFiles.Add(source, package, mistakes);
        SettingsFile.Check(package, mistakes);
        var sounds = SoundFiles.Read(source, mistakes);
        var pages = PageFiles.Read(source, mistakes);
        if (mistakes.Count > 0) return mistakes;

        if (bundles.Find(bundle => bundle.Name == SoundFiles.Folder) is { } recorded) sounds.Record(output, recorded);
        bundles.Add(new CardPresentations(records!, battle!.Content).Make());
        var sheet = records!.ToSheet();
        // The same once more, for programs that are behind: they get it with their next download.
        bundles.Add(new("module/alldatasheet") { Files = { ["alldatasheet.bytes"] = sheet, ["units.json"] = battle.Units, ["stage.json"] = battle.Stage } });
        meshes.Save(Path.Combine(output, ContentFolder.Meshes));
        SaveBundles(output, BundlePacker.Pack(bundles));
        foreach (var (file, bytes) in pages)
            Save(Path.Combine(output, file), bytes);
        Save(Path.Combine(output, BattleFiles.UnitsFile), battle!.Units);
        Save(Path.Combine(output, BattleFiles.StageFile), battle.Stage);
        Languages.SaveMissing(source, output, records);
        Save(Path.Combine(output, ContentFolder.DataSheet), sheet); // the last one: its time tells the build what is done
        return mistakes;
    }

    private static void SaveBundles(string output, SortedDictionary<string, byte[]> files)
    {
        foreach (var (name, bytes) in files)
            Save(Path.Combine(output, name), bytes);
        foreach (var old in Directory.EnumerateFiles(output, $"*{ContentFolder.BundleExtension}", SearchOption.AllDirectories))
            if (!files.ContainsKey(Path.GetRelativePath(output, old).Replace('\\', '/')))
                File.Delete(old);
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
