using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Quorvex.Battle;

/// <summary>The logics that a template can name, and how one is made from its entry there.</summary>
internal static class LogicKinds
{
    private static readonly Dictionary<string, Type> Kinds = new()
    {
        ["SearchMove"] = typeof(KSSearchMoveLogic),
        ["DevilSearchMove"] = typeof(KSDevilSearchMoveLogic),
        ["DevilSearchStand"] = typeof(KSDevilSearchStandLogic),
        ["DevilMove"] = typeof(KSDevilMoveLogic),
        ["RoyalTowerSearch"] = typeof(KSRoyalTowerSearchLogic),
        ["RideSearch"] = typeof(KSRideSearchLogic),
        ["PushBack"] = typeof(KSPushBackLogic),
        ["Attack"] = typeof(KSAttackLogic),
        ["SearchAttack"] = typeof(KSSearchAttackLogic),
        ["PerformAttack"] = typeof(KSPerformAttackLogic),
        ["PerformCast"] = typeof(KSPerformCastLogic),
        ["SkillCheck"] = typeof(KSSkillCheckLogic),
        ["Pop"] = typeof(KSPopLogic),
        ["Death"] = typeof(KSDeathLogic),
        ["ExistCheck"] = typeof(KSExistCheckLogic),
        ["Frozen"] = typeof(KSFrozenLogic),
        ["KeepIdle"] = typeof(KSKeepIdleLogic),
        ["StandRot"] = typeof(KSStandRotLogic),
        ["Cond"] = typeof(KSCondLogic),
        ["CondCastCheck"] = typeof(KSCondCastCheckLogic),
    };

    // Only what can be set from outside is a key of the template; the rest is the logic's own.
    private static readonly JsonSerializerOptions Options = new(ContentJson.Options)
    {
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepSettable } },
    };

    /// <summary>From "Attack", or { "Attack": { its fields } }.</summary>
    public static KSBehavior Create(JsonElement entry)
    {
        if (entry.ValueKind == JsonValueKind.String) return Create(entry.GetString()!, JsonElement.Parse("{}"));
        foreach (var field in entry.EnumerateObject())
            return Create(field.Name, field.Value);
        throw new JsonException("a logic without a name");
    }

    private static KSBehavior Create(string name, JsonElement fields) => Kinds.TryGetValue(name, out var kind)
        ? (KSBehavior)fields.Deserialize(kind, Options)!
        : throw new JsonException($"there is no logic {name}");

    private static void KeepSettable(JsonTypeInfo type)
    {
        for (var i = type.Properties.Count - 1; i >= 0; i--)
            if (type.Properties[i].Set is null)
                type.Properties.RemoveAt(i);
    }
}
