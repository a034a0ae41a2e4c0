namespace Quorvex.Content;

/// <summary>Reads finished records for rules, and tells their mistakes at the line of the field that is wrong.</summary>
internal sealed class RowReader(RecordSet records, MistakeList mistakes)
{
    /// <summary>None where the catalogue itself has no configuration.</summary>
    public AutoGen.GameConfig? Config { get; } = records.Store.getDefaultCoreObject<AutoGen.GameConfig>();

    public List<AutoGen.ArenaConfig> Arenas { get; } = [.. records.Store.getStaticCoreObjects<AutoGen.ArenaConfig>()];

    public IEnumerable<T> All<T>() where T : CoreObjectProxy, IRecord => records.Store.getStaticCoreObjects<T>();

    public T? Find<T>(int number) where T : CoreObjectProxy, IRecord => records.Store.getCoreObject<T>(number);
    public CoreObjectProxy? Find(CoreID id) => records.Store.getCoreObject(id);

    public void Mistake(CoreObjectProxy record, string field, string text) => mistakes.Add(PlaceOf(record, field), text);

    public void Warning(CoreObjectProxy record, string field, string text)
    {
        var place = PlaceOf(record, field);
        mistakes.Warnings.Add(new(place.File, place.Line, text));
    }

    /// <summary>A mistake in a default of the catalogue.</summary>
    public void ConfigMistake(string field, string text)
    {
        var line = records.Catalogue.FieldsOf(AutoGen.GameConfig.Category)[field].Line;
        mistakes.Add(new Place(Catalogue.FileName, line), text);
    }

    private Place PlaceOf(CoreObjectProxy record, string field) => records.Find(record.ID)!.PlaceOf(field);
}
