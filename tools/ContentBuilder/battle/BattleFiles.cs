using System.Globalization;
using System.Text;
using System.Text.Json;
using Quorvex.Battle;

namespace Quorvex.Content;

/// <summary>
/// The battle's own two files. They are read as a battle reads them, together with the records, so that everything the
/// simulation would refuse is a mistake here.
/// </summary>
internal sealed record BattleFiles(byte[] Units, byte[] Stage, BattleContent Content)
{
    public const string UnitsFile = "battle/units.json";
    public const string StageFile = "battle/stage.json";

    /// <summary>Null after a mistake.</summary>
    public static BattleFiles? Build(string source, RecordSet records, MistakeList mistakes)
    {
        var before = mistakes.Count;
        var units = JsonSource.Read(source, UnitsFile, mistakes);
        var stage = JsonSource.Read(source, StageFile, mistakes);
        if (units is null || stage is null) return null;
        units = Numbered(units, new(records, mistakes));
        if (mistakes.Count > before) return null;

        var (unitBytes, stageBytes) = (Encoding.UTF8.GetBytes(units.ToJson()), Encoding.UTF8.GetBytes(stage.ToJson()));
        try
        {
            var config = records.Store.getDefaultCoreObject<AutoGen.GameConfig>()!;
            var complaints = new Complaints(records, units, mistakes);
            var content = BattleContent.Build(records.Store, config, unitBytes, stageBytes, complaints);
            content.Check(complaints);
            // The server pairs only players with the same one.
            records.Store.getSchema(AutoGen.GameConfig.Category)!.SetDefault(nameof(AutoGen.GameConfig.ABVersion), content.ABVersion);
            return mistakes.Count > before ? null : new(unitBytes, stageBytes, content);
        }
        catch (JsonException error)
        {
            // The battle reads both files in this order, and its error tells the way to the value.
            var path = error.Path ?? "$";
            var wrong = units.Follow(path) ?? stage.Follow(path);
            mistakes.Add(wrong ?? new Place(UnitsFile, 1), error.Message.Split(" Path:")[0]);
            return null;
        }
    }

    /// <summary>Units and projectiles stand under their names; the battle looks for their numbers.</summary>
    private static Node Numbered(Node root, References references) => root.WithMembers(section => section.Name switch
    {
        "units" => section with { Value = Numbered(section.Value, "Unit", references) },
        "projectiles" => section with { Value = Numbered(section.Value, "Projectile", references) },
        _ => section,
    });

    private static Node Numbered(Node section, string category, References references) => section.WithMembers(member =>
    {
        var kind = member.Name.StartsWith('@') ? JsonValueKind.String : JsonValueKind.Number;
        var id = references.Resolve(null, [category], new(member.Place, kind, member.Name));
        return member with { Name = id is { } found ? found.ID.ToString(CultureInfo.InvariantCulture) : member.Name };
    });

    /// <summary>
    /// A complaint begins with what it is about: a record, as in "Skill:100210103 has ...", or a place in the file of units, as
    /// in "battle/units.json $.units.7 has ...".
    /// </summary>
    private sealed class Complaints(RecordSet records, Node units, MistakeList mistakes) : IBattleLog
    {
        public void Write(string line)
        {
            var words = line.Split(' ', 3);
            if (words is [UnitsFile, var path, var text]) mistakes.Add(units.Follow(path) ?? new Place(UnitsFile, 1), text);
            else mistakes.Add(PlaceOf(words[0].TrimEnd(':', ','), line.Split(' ', ',', ':')) ?? new Place(UnitsFile, 1), line);
        }

        /// <summary>The line of the field that the complaint names, or of the record.</summary>
        private Place? PlaceOf(string identity, string[] words)
        {
            if (identity.Split(':') is not [var category, var number] || !References.TryNumber(number, out var id)) return null;
            var record = records.Find(new CoreID(category, id));
            return record?.Fields.Find(given => words.Contains(given.Field.Name)).Value?.Place ?? record?.Place;
        }
    }
}
