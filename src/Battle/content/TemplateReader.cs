using System.Reflection;
using System.Text.Json;

namespace Quorvex.Battle;

/// <summary>Makes the templates of units. Each mistake is told with its place in the file, as in "battle/units.json $.units.7".</summary>
internal sealed class TemplateReader(IBattleLog log)
{
    // An attack that a near-to-far buff changes; who lacks it stops attacking under one.
    private const string Optional = nameof(KSAttackLogic.m_PerformAttackN2FState);

    private static readonly FInt32 Frame = KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;

    /// <summary>None for a unit whose template cannot be used.</summary>
    public Dictionary<int, UnitTemplate?> Read(UnitsFile file)
    {
        var kinds = file.Kinds.ToDictionary(kind => kind.Key, kind => States(kind.Value, $"$.kinds.{kind.Key}"));
        return file.Units.ToDictionary(unit => unit.Key, unit => Template(unit.Value, kinds, $"$.units.{unit.Key}"));
    }

    private UnitTemplate? Template(UnitsFile.Unit unit, Dictionary<string, OrderedDictionary<string, KSBehavior[]>?> kinds, string path)
    {
        if (!kinds.TryGetValue(unit.Kind, out var kind)) return Mistake($"{path}.kind", $"there is no kind {unit.Kind}");
        if (unit.Radius is not (> 0 and < 16)) return Mistake($"{path}.radius", "a radius is above 0 and below 16");
        if (unit.Size is not (null or [> 0 and < 16, > 0 and < 16])) return Mistake($"{path}.size", "a size is columns and rows of cells, below 16");
        if (unit.Summon.Length != 2) return Mistake($"{path}.summon", "a point is [x, z]");
        // The mistakes of kind and states have been told where they stand.
        if (kind is null || States(unit.States, $"{path}.states") is not { } own) return null;

        var states = new OrderedDictionary<string, KSBehavior[]>(kind);
        foreach (var (id, logics) in own)
            states[id] = logics;
        if (MissingState(states) is { } missing) return Mistake(path, missing);
        if (unit.Clips.Keys.FirstOrDefault(id => !states.ContainsKey(id)) is { } unknown) return Mistake($"{path}.clips", $"there is no state {unknown}");
        return new()
        {
            Radius = new((float)unit.Radius),
            HitTime = unit.Hit * Frame,
            Grid = unit.Size is [var width, var height] ? new(width, height) : null,
            MountPoints = unit.Seats,
            SummonPoint = ContentJson.Point(unit.Summon),
            States = [.. states.Select(state => new StateDef(state.Key, state.Value, unit.Clips.GetValueOrDefault(state.Key) * Frame))],
        };
    }

    private OrderedDictionary<string, KSBehavior[]>? States(Dictionary<string, JsonElement[]> states, string path)
    {
        var read = new OrderedDictionary<string, KSBehavior[]>();
        foreach (var (id, logics) in states)
        {
            try
            {
                read.Add(string.Intern(id), [.. logics.Select(LogicKinds.Create)]);
            }
            catch (JsonException error)
            {
                Mistake($"{path}.{id}", error.Message.Split(" Path:")[0]);
                return null;
            }
        }
        return read;
    }

    /// <summary>Whoever is sent to a state that he lacks stays where he is for ever.</summary>
    private static string? MissingState(OrderedDictionary<string, KSBehavior[]> states)
    {
        foreach (var logic in states.Values.SelectMany(logics => logics))
            foreach (var field in logic.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance))
                if (field.PropertyType == typeof(string) && field.CanWrite && field.Name.EndsWith("State", StringComparison.Ordinal)
                    && field.Name != Optional && field.GetValue(logic) is string state && !states.ContainsKey(state))
                    return $"{logic.GetType().Name} leads to the state \"{state}\", which is missing";
        return states.ContainsKey(KSAI.m_InitialStateID) && states.ContainsKey(KSQuorvexAI.DeathStateID) ? null
            : $"a unit needs the states {KSAI.m_InitialStateID} and {KSQuorvexAI.DeathStateID}";
    }

    private UnitTemplate? Mistake(string path, string text)
    {
        log.Write($"battle/units.json {path} {text}; the units concerned count as missing");
        return null;
    }
}
