namespace Quorvex.Battle;

/// <summary>
/// Everything that battles are made of, read and parsed once, then never changed: battles on all threads share it. A
/// reloaded data sheet makes a new one, and running battles keep theirs.
/// </summary>
public sealed class BattleContent
{
    private readonly Lazy<ulong> fingerprint;

    public BattleContent() => fingerprint = new(() => ContentFingerprint.Of(this));

    /// <param name="records">The loaded object store.</param>
    /// <param name="config">The active configuration.</param>
    /// <param name="units">The bytes of battle/units.json.</param>
    /// <param name="stage">The bytes of battle/stage.json.</param>
    /// <param name="log">Is told of every record that counts as missing.</param>
    /// <exception cref="System.Text.Json.JsonException">One of the two files cannot be read as a whole.</exception>
    public static BattleContent Build(
        CoreObjectProxyManager records, AutoGen.GameConfig config, ReadOnlySpan<byte> units, ReadOnlySpan<byte> stage, IBattleLog log) =>
        new ContentReader(records, log).Read(config, units, stage);

    /// <summary>The content as its build left it in a folder, with a data sheet of its own.</summary>
    /// <exception cref="InvalidDataException">The folder has no readable data sheet.</exception>
    public static BattleContent Load(string folder, IBattleLog log)
    {
        var records = new CoreObjectProxyManager();
        if (!records.loadBinary(Read(ContentFolder.DataSheet)) || records.getDefaultCoreObject<AutoGen.GameConfig>() is not { } config)
            throw new InvalidDataException($"{folder} has no readable data sheet");
        return Build(records, config, Read("battle/units.json"), Read("battle/stage.json"), log);

        byte[] Read(string file) => File.ReadAllBytes(Path.Combine(folder, file));
    }

    /// <summary>Tells of values that nobody can have meant, for whoever makes content. It takes half as long as reading it.</summary>
    public void Check(IBattleLog log) => new ContentLimits(this, log).Check();

    /// <summary>Names the content: a match replays only on what it was played on.</summary>
    public ulong Fingerprint => fingerprint.Value;

    /// <summary>The same as records hold it.</summary>
    public int ABVersion => (int)(Fingerprint & int.MaxValue);

    public required BattleConfig Config { get; init; }
    public required StageDef Stage { get; init; }

    public required ComputerRules Computer { get; init; }

    /// <summary>Races, opponents and arenas are in the order of the data sheet.</summary>
    public required IReadOnlyList<RaceDef> Races { get; init; }
    public required IReadOnlyList<AutoGen.TrainingAI> TrainingAIs { get; init; }
    public required IReadOnlyList<AutoGen.ArenaConfig> Arenas { get; init; }

    public required IReadOnlyDictionary<int, CardDef> Cards { get; init; }
    public required IReadOnlyDictionary<int, UnitDef> Units { get; init; }
    public required IReadOnlyDictionary<int, SkillDef> Skills { get; init; }
    public required IReadOnlyDictionary<int, EffectDef> Effects { get; init; }
    public required IReadOnlyDictionary<int, BuffDef> Buffs { get; init; }
    public required IReadOnlyDictionary<int, ProjectileDef> Projectiles { get; init; }
    public required IReadOnlyDictionary<int, CoreLayoutDef> CoreLayouts { get; init; }
    public required IReadOnlyDictionary<int, KSScopeExcluded> Exclusions { get; init; }

    public CardDef? Card(int id) => Cards.GetValueOrDefault(id);

    /// <summary>A unit needs its record and its template.</summary>
    public UnitDef? Unit(int id) => Units.GetValueOrDefault(id);
    public SkillDef? Skill(int id) => Skills.GetValueOrDefault(id);
    public EffectDef? Effect(int id) => Effects.GetValueOrDefault(id);
    public BuffDef? Buff(int id) => Buffs.GetValueOrDefault(id);

    /// <summary>A projectile needs its record and its template.</summary>
    public ProjectileDef? Projectile(int id) => Projectiles.GetValueOrDefault(id);
    public CoreLayoutDef? CoreLayout(int id) => CoreLayouts.GetValueOrDefault(id);
    public KSScopeExcluded? Exclusion(int id) => Exclusions.GetValueOrDefault(id);
}
