/*
 * Walks the parts of a battle's content by reflection and feeds the values it meets to one hash
 * visitor, whose final number stands for them. Of starts the walk, Add recurses through lists and
 * objects, and FieldsOf supplies the fields of a type in a fixed order, looked up once per type
 * and call.
 */
using System.Collections;
using System.Reflection;

namespace Quorvex.Battle;

/// <summary>
/// Mixes all values that rules read into one number. It goes through the definitions themselves, so a new field cannot be
/// forgotten; the records behind them, with their names and pictures, do not count.
/// </summary>
internal static class ContentFingerprint
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static ulong Of(BattleContent content)
    {
        var hash = new HashVisitor();
        var fields = new Dictionary<Type, FieldInfo[]>();
        object[] parts =
        [
            content.Config, content.Stage, content.Races, content.Cards, content.Units, content.Skills, content.Effects, content.Buffs,
            content.Projectiles, content.CoreLayouts, content.Exclusions,
        ];
        // Computer, TrainingAIs and Arenas are not among the parts, so a change there leaves the
        // number as it was.
        foreach (var part in parts)
            Add(ref hash, part, fields);
        return hash.Value;
    }

    /// <summary>
    /// The visitor is a struct and goes by ref, or values would be added to a copy. Nothing stops a
    /// cycle, so definitions must not refer back to themselves.
    /// </summary>
    private static void Add<V>(ref V hash, object? value, Dictionary<Type, FieldInfo[]> known) where V : struct, IStateVisitor
    {
        switch (value)
        {
            case null or CoreObjectProxy: break;
            case string text: hash.Value("", text); break;
            case int or bool or byte or Enum: hash.Value("", Convert.ToInt32(value)); break;
            case float number: hash.Value("", number); break;
            case double number: hash.Value("", BitConverter.DoubleToInt64Bits(number).ToString()); break;
            case IEnumerable list:
                foreach (var item in list)
                    Add(ref hash, item, known);
                // Marks where a list stops. Without it, [1, 2] before [3] would feed the same
                // values as [1] before [2, 3].
                hash.Value("", "end");
                break;
            default:
                foreach (var field in FieldsOf(value.GetType(), known))
                    Add(ref hash, field.GetValue(value), known);
                break;
        }
    }

    private static FieldInfo[] FieldsOf(Type type, Dictionary<Type, FieldInfo[]> known)
    {
        if (known.TryGetValue(type, out var fields)) return fields;
        var all = new List<FieldInfo>();
        // GetFields leaves out the private fields of base classes, so each level is asked for its
        // own; DeclaredOnly keeps inherited ones from counting twice.
        for (var part = type; part is not null; part = part.BaseType)
            all.AddRange(part.GetFields(Own).OrderBy(field => field.Name, StringComparer.Ordinal));
        return known[type] = [.. all];
    }
}
