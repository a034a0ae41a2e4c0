using System.Globalization;
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>Makes the records of the game from the catalogue and the files in content/records.</summary>
internal static class RecordBuilder
{
    /// <summary>The records that could be read; all of them when no mistake was added.</summary>
    public static RecordSet? Build(string source, MistakeList mistakes)
    {
        if (Catalogue.Read(source, mistakes) is not { } catalogue) return null;
        var entries = RecordFiles.Read(source, catalogue, mistakes);
        var patterns = new Patterns(entries, mistakes);
        var records = new RecordSet(catalogue);
        new RecordPlan(catalogue, patterns, records, mistakes).Add(entries);

        var values = new FieldValues(catalogue, new(records, mistakes), mistakes);
        foreach (var draft in records.Drafts)
        {
            var record = records.Store.addStaticObject(draft.ID);
            foreach (var (field, node) in draft.Fields)
                if (values.Read(draft, field, node) is { } value) record.setAttribute(field.Name, value);
        }
        CardPrefabs.Fill(records, mistakes);
        Languages.Fill(source, records, mistakes);
        CheckDefaults(catalogue, values);
        RecordRules.Check(records, mistakes);
        return records;
    }

    /// <summary>A default has to keep the form of its field too.</summary>
    private static void CheckDefaults(Catalogue catalogue, FieldValues values)
    {
        foreach (var field in catalogue.File.Records.SelectMany(record => record.Fields))
        {
            var place = new Place(Catalogue.FileName, field.Line);
            if (field.Default is string { Length: > 0 } text)
                values.Read(null, field, new(place, JsonValueKind.String, text));
            else if (field.Default is int number and not 0)
                values.Read(null, field, new(place, JsonValueKind.Number, number.ToString(CultureInfo.InvariantCulture)));
        }
    }
}
