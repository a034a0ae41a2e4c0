using System.Text.Json;

namespace Quorvex.Battle;

/// <summary>Joins the records with the templates of units and projectiles.</summary>
internal sealed class ContentReader(CoreObjectProxyManager records, IBattleLog log)
{
    private static readonly FInt32 Frame = KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;

    public BattleContent Read(AutoGen.GameConfig config, ReadOnlySpan<byte> units, ReadOnlySpan<byte> stage)
    {
        var file = Parse<UnitsFile>(units);
        var templates = file.Units.ToDictionary(unit => unit.Key, unit => Template(unit.Value, file.Kinds[unit.Value.Kind]));
        return new()
        {
            Config = new(config),
            Stage = Stage(Parse<StageFile>(stage)),
            Strategies = [.. All<AutoGen.StrategySetting>().Select(record => new StrategyDef(record))],
            Races = [.. All<AutoGen.Race>().Select(record => new RaceDef(record))],
            TrainingAIs = [.. All<AutoGen.TrainingAI>()],
            Cards = Defs<AutoGen.Card, CardDef>(record => new(record, QXBattleData.SplitID(record.SpecialSkillID))),
            Units = Defs<AutoGen.Unit, UnitDef>(
                record => templates.TryGetValue(record.SerialNumber, out var template) ? new(record, template) : Missing<UnitDef>(record)),
            Skills = Defs<AutoGen.Skill, SkillDef>(record => new(record)),
            Effects = Defs<AutoGen.Effect, EffectDef>(record => new(record)),
            Buffs = Defs<AutoGen.Buff, BuffDef>(record => new(record)),
            Projectiles = Defs<AutoGen.Projectile, ProjectileDef>(
                record => file.Projectiles.TryGetValue(record.SerialNumber, out var kind) ? new(record, kind) : Missing<ProjectileDef>(record)),
            CoreLayouts = Defs<AutoGen.RaceBattleLocation, CoreLayoutDef>(record => new(record)),
            Exclusions = KSScopeExcludedDataCenter.Build(All<AutoGen.SkillScopeExcluded>(), log),
            StrategyConditions = Defs<AutoGen.StrategyCondition, StrategyConditionDef>(record => new(record)),
            StrategyPositions = Defs<AutoGen.StrategyPosition, StrategyPositionDef>(record => new(record)),
        };
    }

    private static T Parse<T>(ReadOnlySpan<byte> json) =>
        JsonSerializer.Deserialize<T>(json, ContentJson.Options) ?? throw new JsonException($"no {typeof(T).Name}");

    private static UnitTemplate Template(UnitsFile.Unit unit, Dictionary<string, JsonElement[]> kind)
    {
        var states = new OrderedDictionary<string, JsonElement[]>(kind);
        foreach (var (id, logics) in unit.States)
            states[id] = logics;
        return new()
        {
            Radius = new((float)unit.Radius),
            HitTime = unit.Hit * Frame,
            Grid = unit.Size is [var width, var height] ? new(width, height) : null,
            MountPoints = unit.Seats,
            SummonPoint = Point(unit.Summon),
            States = [.. states.Select(state => new StateDef(
                string.Intern(state.Key), [.. state.Value.Select(LogicKinds.Create)], unit.Clips.GetValueOrDefault(state.Key) * Frame))],
        };
    }

    private static StageDef Stage(StageFile file) => new()
    {
        Width = (byte)file.Size[0],
        Height = (byte)file.Size[1],
        River =
        [
            .. from row in Enumerable.Range(0, file.River.Length)
               from x in Enumerable.Range(0, file.River[row].Length)
               where file.River[row][x] == '~'
               select new Byte2((byte)x, (byte)((file.Size[1] - file.River.Length) / 2 + row)),
        ],
        ClosedAreas = [.. file.Closed.Select(area => area.Select(
            rect => new CellRect(new((byte)rect[0], (byte)rect[1]), new((byte)rect[2], (byte)rect[3]))).ToArray())],
        MagicStarts = [.. file.MagicStarts.Select(Point)],
    };

    private static FVector3 Point(double[] xz) => new(new FInt32((float)xz[0]), 0, new FInt32((float)xz[1]));

    private IEnumerable<T> All<T>() where T : CoreObjectProxy, IRecord => records.getStaticCoreObjects<T>();

    private Dictionary<int, TDef> Defs<T, TDef>(Func<T, TDef?> make) where T : CoreObjectProxy, IRecord where TDef : class
    {
        var defs = new Dictionary<int, TDef>();
        foreach (var record in All<T>())
            if (make(record) is { } def)
                defs.Add(record.SerialNumber, def);
        return defs;
    }

    private TDef? Missing<TDef>(CoreObjectProxy record) where TDef : class
    {
        log.Write($"{record.ID} has no template in battle/units.json and counts as missing");
        return null;
    }
}
