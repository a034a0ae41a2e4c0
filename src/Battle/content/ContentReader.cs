/*
 * Turns the static records, the units file and the stage file into one BattleContent. Read parses
 * the units file first, because units and projectiles can only be made with what it says about
 * them. Defs then builds a dictionary by serial number for most kinds of record, leaving out and
 * logging those in which NumberFields finds a mistake. Each kind is read on its own, so a skill
 * may name an effect that was left out, and whoever looks one up must expect to find nothing.
 */
namespace Quorvex.Battle;

/// <summary>
/// Joins the records with the templates of units and projectiles. A record that cannot be used as it stands counts as missing,
/// alike on every client.
/// </summary>
internal sealed class ContentReader(CoreObjectProxyManager records, IBattleLog log)
{
    public BattleContent Read(AutoGen.GameConfig config, ReadOnlySpan<byte> units, ReadOnlySpan<byte> stage)
    {
        var file = ContentJson.Parse<UnitsFile>(units);
        // A number may be absent here or stand with a null template. Both leave the unit out, but
        // only the absent one is logged by NoTemplate.
        var templates = new TemplateReader(log).Read(file);
        return new BattleContent
        {
            Config = new(config),
            Stage = StageReader.Read(ContentJson.Parse<StageFile>(stage)),
            Computer = new()
            {
                SpellsValue = config.SpellsValue,
                CardStrategies = All<AutoGen.Card>().ToDictionary(record => record.SerialNumber, record => QXBattleData.SplitID(record.CardStrategy)),
                Strategies = Defs<AutoGen.StrategySetting, StrategyDef>(record => new(record)),
                Conditions = Defs<AutoGen.StrategyCondition, StrategyConditionDef>(record => new(record)),
                Positions = Defs<AutoGen.StrategyPosition, StrategyPositionDef>(record => new(record)),
            },
            Races = [.. All<AutoGen.Race>().Select(record => new RaceDef(record))],
            TrainingAIs = [.. All<AutoGen.TrainingAI>()],
            Arenas = [.. All<AutoGen.ArenaConfig>()],
            Cards = Defs<AutoGen.Card, CardDef>(record => new(record, QXBattleData.SplitID(record.SpecialSkillID))),
            Units = Defs<AutoGen.Unit, UnitDef>(record =>
                templates.TryGetValue(record.SerialNumber, out var template) ? template is null ? null : new(record, template) : NoTemplate<UnitDef>(record)),
            Skills = Defs<AutoGen.Skill, SkillDef>(record => new(record), NumberFields.Mistake),
            Effects = Defs<AutoGen.Effect, EffectDef>(record => new(record), NumberFields.Mistake),
            Buffs = Defs<AutoGen.Buff, BuffDef>(record => new(record), NumberFields.Mistake),
            Projectiles = Defs<AutoGen.Projectile, ProjectileDef>(
                record => file.Projectiles.TryGetValue(record.SerialNumber, out var kind) ? new(record, kind) : NoTemplate<ProjectileDef>(record)),
            CoreLayouts = Defs<AutoGen.RaceBattleLocation, CoreLayoutDef>(record => new(record)),
            Exclusions = KSScopeExcludedDataCenter.Build(All<AutoGen.SkillScopeExcluded>(), log),
        };
    }

    private IEnumerable<T> All<T>() where T : CoreObjectProxy, IRecord => records.getStaticCoreObjects<T>();

    /// <summary>
    /// Makes the definitions of one kind. With a mistake function, a definition is made first and
    /// examined afterwards, since the check reads its typed fields and not the record.
    /// </summary>
    private Dictionary<int, TDef> Defs<T, TDef>(Func<T, TDef?> make, Func<TDef, string?>? mistake = null)
        where T : CoreObjectProxy, IRecord where TDef : class
    {
        var defs = new Dictionary<int, TDef>();
        foreach (var record in All<T>())
        {
            // Null means that make has refused the record. Nothing is logged at this point, so
            // make has to report it where a report is wanted.
            if (make(record) is not { } def) continue;
            if (mistake?.Invoke(def) is { } wrong) log.Write($"{record.ID} {wrong}; it counts as missing");
            else defs.Add(record.SerialNumber, def);
        }
        return defs;
    }

    /// <summary>
    /// Always returns null, so that it can stand as the other branch of a make function: it logs,
    /// and Defs then skips the record.
    /// </summary>
    private TDef? NoTemplate<TDef>(CoreObjectProxy record) where TDef : class
    {
        log.Write($"{record.ID} has no template in battle/units.json and counts as missing");
        return null;
    }
}
