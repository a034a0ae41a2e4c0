using System.Globalization;
using System.Text;
using System.Text.Json;
using Quorvex.Battle;

namespace Quorvex.Content;

/// <summary>
/// The battle's own two files. They are read as a battle reads them, together with the records, so that everything the
/// simulation would refuse is a mistake here.
/// </summary>
internal sealed record BattleFiles(byte[] Units, byte[] Stage)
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

        var files = new BattleFiles(Encoding.UTF8.GetBytes(units.ToJson()), Encoding.UTF8.GetBytes(stage.ToJson()));
        try
        {
            var config = records.Store.getDefaultCoreObject<AutoGen.GameConfig>()!;
            BattleContent.Build(records.Store, config, files.Units, files.Stage, new Complaints(records, mistakes));
        }
        catch (JsonException error)
        {
            // The battle reads both files in this order, and its error tells the way to the value.
            var path = error.Path ?? "$";
            var wrong = units.Follow(path) ?? stage.Follow(path);
            mistakes.Add(wrong ?? new Place(UnitsFile, 1), error.Message.Split(" Path:")[0]);
        }
        return mistakes.Count > before ? null : files;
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

    /// <summary>Finds the line of the record that a complaint begins with, as in "Skill:100210103 has ...".</summary>
    private sealed class Complaints(RecordSet records, MistakeList mistakes) : IBattleLog
    {
        public void Write(string line)
        {
            var parts = line.Split(' ')[0].TrimEnd(':', ',').Split(':');
            var record = parts is [var category, var number] && References.TryNumber(number, out var id) ? records.Find(new CoreID(category, id)) : null;
            mistakes.Add(record?.Place ?? new Place(UnitsFile, 1), line);
        }
    }
}
