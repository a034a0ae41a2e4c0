/*
 * Turns JSON files into battle content for the tests. Base records and templates are read afresh
 * for each build, the test's additions are merged over them, and the records are then typed by the
 * schema and put into a new store. Match content goes through the same path with one more layer
 * between base and additions. Plain and Match are built once and shared, so a test that needs
 * other values builds its own.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Battle.Tests;

/// <summary>
/// A small content that belongs to the tests, so that no change of balance breaks them: the files in the folder content, with
/// what a test adds.
/// </summary>
internal static class TestContent
{
    /// <summary>
    /// Static initialisers run from top to bottom, so this and Commented must stay above Plain and
    /// Match, whose builds use both.
    /// </summary>
    private static readonly SchemaFile Catalogue = SchemaFile.Parse(File.ReadAllText(PathOf("records.schema")));
    private static readonly JsonDocumentOptions Commented = new() { CommentHandling = JsonCommentHandling.Skip };

    public static BattleContent Plain { get; } = Build();

    /// <summary>With all that whole matches need.</summary>
    public static BattleContent Match { get; } = BuildMatch();

    /// <param name="records">More records, or other fields of those there are: { "Skill": { "21": { "CD": 2 } } }.</param>
    /// <param name="units">More templates: { "units": { "6": { "kind": "post", "radius": 1 } } }.</param>
    public static BattleContent Build(string records = "{}", string units = "{}", IBattleLog? log = null)
    {
        var store = Store(records);
        var content = BattleContent.Build(
            store, store.getCoreObject<AutoGen.GameConfig>(1)!, Bytes(Merged("content/units.json", units)),
            File.ReadAllBytes(PathOf("content/stage.json")), log ?? BattleLog.None);
        // The content is checked only for a caller who passes a log; the others build without a
        // check.
        if (log is not null) content.Check(log);
        return content;
    }

    /// <summary>Rules for computer players, to add to the content of matches.</summary>
    public static string ComputerRules { get; } = Read("content/computer.json").ToJsonString();

    /// <summary>
    /// Later records win over earlier ones, and all of them over match.json.
    /// </summary>
    public static BattleContent BuildMatch(IBattleLog? log = null, params string[] records)
    {
        var match = Read("content/match.json");
        foreach (var more in records)
            Merge(match["records"]!.AsObject(), JsonNode.Parse(more, null, Commented)!.AsObject());
        return Build(match["records"]!.ToJsonString(), match["units"]!.ToJsonString(), log);
    }

    /// <summary>Writes the content of whole matches as a content build does, with the game's own configuration.</summary>
    public static void SaveMatch(string folder)
    {
        var (match, sheet) = (Read("content/match.json"), new ByteWriter());
        Store(match["records"]!.ToJsonString()).writeBinary(sheet);
        // Makes the outer folder too if it is missing, so it comes before the first write.
        Directory.CreateDirectory(Path.Combine(folder, "battle"));
        File.WriteAllBytes(Path.Combine(folder, ContentFolder.DataSheet), sheet.Written);
        File.WriteAllBytes(Path.Combine(folder, "battle", "units.json"), Bytes(Merged("content/units.json", match["units"]!.ToJsonString())));
        // The copy throws if the target exists, so the folder must not hold an earlier save.
        File.Copy(PathOf("content/stage.json"), Path.Combine(folder, "battle", "stage.json"));
    }

    private static CoreObjectProxyManager Store(string records)
    {
        var store = new CoreObjectProxyManager(Catalogue);
        foreach (var (category, entries) in Merged("content/records.json", records))
            foreach (var (id, fields) in entries!.AsObject())
                Add(store, new(category, int.Parse(id)), fields!.AsObject());
        return store;
    }

    /// <summary>
    /// JSON does not tell an enum from an int, so the schema decides the type of each value. Single
    /// throws on an unknown category or field, which makes a misspelt name in a test fail at once.
    /// </summary>
    private static void Add(CoreObjectProxyManager store, CoreID id, JsonObject fields)
    {
        var types = Catalogue.Records.Single(record => record.Name == id.Category).Fields;
        var record = store.addStaticObject(id);
        foreach (var (name, value) in fields)
            record.setAttribute(name, types.Single(field => field.Name == name).Type switch
            {
                SchemaType.Int => value!.GetValue<int>(),
                SchemaType.Enum => (uint)value!.GetValue<int>(),
                SchemaType.Real => value!.GetValue<double>(),
                SchemaType.Text => value!.GetValue<string>(),
                SchemaType.Flag => value!.GetValue<bool>(),
                _ => value!.AsArray().Select(item => CoreID.FromCombined(item!.GetValue<string>())).ToArray(),
            });
    }

    private static JsonObject Merged(string file, string more)
    {
        var all = Read(file);
        Merge(all, JsonNode.Parse(more, null, Commented)!.AsObject());
        return all;
    }

    /// <summary>
    /// Objects are merged field by field; anything else, arrays included, replaces what was there.
    /// So { "Skill": { "21": { "CD": 2 } } } changes one field of skill 21 and keeps the rest. The
    /// clone is needed because a JSON node can have only one parent.
    /// </summary>
    private static void Merge(JsonObject into, JsonObject more)
    {
        foreach (var (name, value) in more)
            if (value is JsonObject inner && into[name] is JsonObject known) Merge(known, inner);
            else into[name] = value?.DeepClone();
    }

    private static JsonObject Read(string file) => JsonNode.Parse(File.ReadAllText(PathOf(file)), null, Commented)!.AsObject();
    private static byte[] Bytes(JsonObject json) => JsonSerializer.SerializeToUtf8Bytes(json);
    private static string PathOf(string file) => Path.Combine(AppContext.BaseDirectory, file);
}
