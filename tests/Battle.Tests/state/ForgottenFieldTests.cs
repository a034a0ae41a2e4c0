/*
 * Changes the fields of state objects one at a time by reflection and reports the name of a field
 * whose change leaves the hash as it was. Of_a_kind does this for objects made by their
 * parameterless constructor and hashed by their own Visit, Of_a_battle for objects inside a
 * running battle, hashed with the whole battle. Both go through Forgotten, which skips marked
 * fields and has IsSeen try the rest with a value from Other. The battle and its two units are
 * static and shared by the tests, so IsSeen puts back what it changed.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Battle.Tests;

/// <summary>
/// Changes every field of every state class: the hash must follow, or the field bears a mark that says why not. A field left
/// out would let two clients drift apart unseen.
/// </summary>
public sealed class ForgottenFieldTests
{
    /// <summary>
    /// Buff 40 and projectile 60 are there for Of_a_battle, which binds the one and launches the
    /// other.
    /// </summary>
    private static readonly TestBattle Battle = new(TestContent.Build(
        """{ "Buff": { "40": { "MinDurationTime": 9 } }, "Projectile": { "60": { "Speed": 8 } } }""",
        """{ "projectiles": { "60": "Boomerang" } }"""));
    private static readonly KSQuorvexAI Unit = Battle.Spawn(2, 0, new(3, 5));
    /// <summary>
    /// A second unit, so that a field that already holds Unit has something else to change to.
    /// </summary>
    private static readonly KSQuorvexAI OtherUnit = Battle.Spawn(2, 0, new(4, 5));

    /// <summary>
    /// Only the simple name goes into the test data, and Of_a_kind finds the type again by it.
    /// </summary>
    public static TheoryData<string> Kinds => new(typeof(BattleSim).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.GetConstructor(Type.EmptyTypes) is not null && HashOf(type) is not null)
        .Select(type => type.Name).Order());

    [Theory]
    [MemberData(nameof(Kinds))]
    public void Of_a_kind(string name)
    {
        // Single throws if two types of the assembly share this simple name, even in different
        // namespaces.
        var type = typeof(BattleSim).Assembly.GetTypes().Single(type => type.Name == name);
        var state = Activator.CreateInstance(type)!;
        var hash = HashOf(type)!;
        Assert.Empty(Forgotten(state, () => hash(state)));
    }

    [Fact]
    public void Of_a_battle()
    {
        // The hash is that of the whole battle each time, so a part passes only if the walk from
        // the battle reaches it.
        Assert.Empty(Forgotten(Battle.Sim, Battle.Sim.Hash));
        Assert.Empty(Forgotten(Battle.Sim.Units, Battle.Sim.Hash));
        Assert.Empty(Forgotten(Battle.Sim.Scene, Battle.Sim.Hash));
        Assert.Empty(Forgotten(Battle.Sim.Cards, Battle.Sim.Hash));
        Assert.Empty(Forgotten(Battle.Sim.Cards.GetPlayerCards(0), Battle.Sim.Hash));
        Assert.Empty(Forgotten(Battle.Sim.Crystals, Battle.Sim.Hash));
        Assert.Empty(Forgotten(Unit, Battle.Sim.Hash));
        Assert.All(Parts(Unit), part => Assert.Empty(Forgotten(part, Battle.Sim.Hash)));
        var skill = Unit.Skills.GetSkill(KSUnitSkill.TRIGGER_ATTACK, 20)!;
        Assert.Empty(Forgotten(skill, Battle.Sim.Hash));
        // The buff has to be bound and the projectile put into the scene before their fields are
        // tried, or the hash of the battle could not follow them.
        Unit.Buffs.BindBUFF(40, null, 1, FInt32.One);
        Assert.Empty(Forgotten(Unit.Buffs.buffList[0], Battle.Sim.Hash));
        var projectile = KSProjectile.Create(Battle.Sim.Content.Projectile(60)!, skill);
        Battle.Sim.Scene.AddProjectile(projectile);
        Assert.Empty(Forgotten(projectile, Battle.Sim.Hash));
    }

    /// <summary>What holds a share of its state.</summary>
    private static IEnumerable<object> Parts(KSQuorvexAI unit) => typeof(KSQuorvexAI)
        .GetFields(BindingFlags.Instance | BindingFlags.NonPublic).Select(field => field.GetValue(unit)).OfType<object>()
        .Where(part => part.GetType().GetMethod("Visit", BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) is not null);

    /// <summary>
    /// Picks the base class whose Visit can be called and wraps the call, so that callers need only
    /// an object. Null means that the type belongs to none of the four families, and Kinds then
    /// leaves it out.
    /// </summary>
    private static Func<object, ulong>? HashOf(Type type) =>
        typeof(KSBehavior).IsAssignableFrom(type) ? state => Hash((ref HashVisitor v) => ((KSBehavior)state).Visit(ref v))
        : typeof(KSSkillTriggerCond).IsAssignableFrom(type) ? state => Hash((ref HashVisitor v) => ((KSSkillTriggerCond)state).Visit(ref v))
        : typeof(KSSkillScope).IsAssignableFrom(type) ? state => Hash((ref HashVisitor v) => ((KSSkillScope)state).Visit(ref v))
        : typeof(KSBuffDo).IsAssignableFrom(type) ? state => Hash((ref HashVisitor v) => ((KSBuffDo)state).Visit(ref v))
        : null;

    /// <summary>
    /// A delegate of its own, because Action cannot take its argument by ref.
    /// </summary>
    private delegate void Walk(ref HashVisitor v);

    private static ulong Hash(Walk walk)
    {
        var hash = new HashVisitor();
        walk(ref hash);
        return hash.Value;
    }

    /// <summary>
    /// Climbs from the object's own type to just below object, because GetFields does not return
    /// the private fields of base classes. DeclaredOnly keeps an inherited field from being listed
    /// twice.
    /// </summary>
    private static List<string> Forgotten(object state, Func<ulong> hash)
    {
        var forgotten = new List<string>();
        for (var type = state.GetType(); type != typeof(object); type = type!.BaseType)
            foreach (var field in type!.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (!IsMarked(field) && !IsSeen(state, field, hash))
                    forgotten.Add($"{type.Name}.{field.Name}");
        return forgotten;
    }

    /// <summary>
    /// True if the hash follows the field, and also if there is no other value to try. The old hash
    /// is taken before anything is changed.
    /// </summary>
    private static bool IsSeen(object state, FieldInfo field, Func<ulong> hash)
    {
        var (value, before) = (field.GetValue(state), hash());
        if (field.IsInitOnly)
        {
            // The reference stays, so what matters is what a list holds.
            if (value is not IList { IsFixedSize: false } list || value is Array) return true;
            // The item is made from the list's first type argument. For a list of int, Other
            // starts at zero and gives 1.
            if (Other(list.GetType().GetGenericArguments().FirstOrDefault() ?? typeof(object), null) is not { } item) return true;
            // The item goes to the end, so removing the last one restores the list.
            list.Add(item);
            var isSeen = hash() != before;
            list.RemoveAt(list.Count - 1);
            return isSeen;
        }
        if (Other(field.FieldType, value) is not { } other) return true;
        field.SetValue(state, other);
        var follows = hash() != before;
        field.SetValue(state, value);
        return follows;
    }

    /// <summary>Another value of the type, or none for what is no state in itself.</summary>
    private static object? Other(Type type, object? value)
    {
        // A nullable is treated as its inner type: an int? that is null becomes 1, one that holds
        // 4 becomes 5.
        if (Nullable.GetUnderlyingType(type) is { } inner) return Other(inner, value);
        if (type == typeof(KSQuorvexAI)) return value == Unit ? OtherUnit : Unit;
        if (type == typeof(KSState)) return Unit.States.First(state => state != value);
        if (type == typeof(string)) return value + "?";
        // Other classes give none, so their reference is not exchanged. What such an object holds
        // is checked where Forgotten is called on the object itself.
        if (!type.IsValueType) return null;
        // Null comes from an empty nullable or from a request for a list item; a zeroed value then
        // serves as the start.
        value ??= RuntimeHelpers.GetUninitializedObject(type);
        // The casts matter: number + 1 is an int, and SetValue refuses a boxed int for a byte or
        // short field. An enum gets the next number, whether or not it has a name.
        return value switch
        {
            bool flag => !flag,
            byte number => (byte)(number + 1),
            short number => (short)(number + 1),
            int number => number + 1,
            float number => number + 1,
            FInt32 number => number + 1,
            FVector3 vector => vector + FVector3.One,
            Byte2 cell => cell + 1,
            QXBattlePlayerID seat => seat.Opponent,
            Enum number => Enum.ToObject(type, Convert.ToInt32(number) + 1),
            _ => null,
        };
    }

    /// <summary>
    /// A mark may stand on the field or on its property. The backing field of an auto property Foo
    /// is called &lt;Foo&gt;k__BackingField, so the text between the brackets leads to the
    /// property.
    /// </summary>
    private static bool IsMarked(FieldInfo field)
    {
        var name = field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
        var property = field.DeclaringType!.GetProperty(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
        return Marked(field) || (property is not null && Marked(property));

        static bool Marked(MemberInfo member) => member.IsDefined(typeof(ViewAttribute)) || member.IsDefined(typeof(CacheAttribute));
    }
}
