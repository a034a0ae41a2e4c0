using System.Globalization;
using Quorvex.Battle;

namespace Quorvex.Content;

/// <summary>
/// Makes the asset that tells the game how to present cards, items and currencies: name, description and picture, and for a card
/// a row for each number that matters to a player. All of it follows from the records and from what the card brings.
/// </summary>
internal sealed class CardPresentations(RecordSet records, BattleContent battle)
{
    private const string Bundle = "module/contentcollection", Asset = "contentcollection", Effects = "resource/cards";
    private const string Detail = "Detail", All = "All";

    /// <summary>The type of items that are pieces of a card.</summary>
    private const int Shard = 2;

    /// <summary>Seconds of a buff that stays.</summary>
    private const double ForEver = 3600;

    // Fists reach this far, and nobody needs to read about it.
    private static readonly FInt32 ArmsLength = new(1.5);

    private readonly List<CardCombination> combinations = [.. CardCombination.All(records)];
    private SourceLine place = new(Catalogue.FileName, 1);

    public BundleContent Make()
    {
        var cards = Element("m_Cards");
        foreach (var card in battle.Cards.Values)
            cards.Children.Add(Present(card));
        var root = Element("data", ("class", "QXContentCollection"), ("m_ContellationLegendVFX", $"{Effects}:StarLight"));
        root.Children.Add(cards);
        var materials = Element("m_Materials");
        foreach (var item in records.Store.getStaticCoreObjects<AutoGen.Item>())
            materials.Children.Add(Present(item));
        foreach (var currency in records.Store.getStaticCoreObjects<AutoGen.Resources>())
            materials.Children.Add(Present(currency));
        root.Children.Add(materials);
        var bundle = new BundleContent(Bundle) { Needs = [Effects] };
        bundle.Files.Add(Asset + ElementFile.Extension(root), ElementFile.Write(root));
        return bundle;
    }

    /// <summary>Whether a card's Icon names a drawing, as "cards/ember-rain"; otherwise it names a figure.</summary>
    public static bool IsDrawing(string icon) => icon.Contains('/', StringComparison.Ordinal);

    private Element Present(CardDef card)
    {
        var record = card.Record;
        var place = records.Find(record.ID)!.PlaceOf(nameof(record.Icon));
        this.place = new(place.File, place.Line);
        var item = Element("item",
            ("ID", card.ID), ("Rarity", (KSGlobalEnum.CARD_RARITY)record.Rarity), (IsDrawing(record.Icon) ? "largeImage" : "figure", record.Icon), ("scene", record.Scene),
            ("NameID", record.Name is [var name, ..] ? name.ID : 0), ("DescriptionID", record.Description is "" ? 0 : record.Description));
        var rows = Element("infoList");
        if (battle.Unit(card.CallID) is { } unit) AddUnit(rows, card, unit);
        else AddSpell(rows, card);
        item.Children.Add(rows);
        item.Children.Add(Combinations(record.ID));
        item.Children.Add(Tags(card));
        return item;
    }

    private Element Combinations(CoreID card)
    {
        var list = Element("combinationList");
        foreach (var combination in combinations)
            if (combination.Beside(card) is { } other)
                list.Children.Add(Element("item", ("AssetID", other.ID), ("DescriptionID", combination.Text.ID.ID)));
        return list;
    }

    /// <summary>What players call cards of this kind, beside what every card window tells: race, rarity and type.</summary>
    private Element Tags(CardDef card)
    {
        var list = Element("tagList");
        if (battle.Unit(card.CallID) is not { } unit) return list;
        Add("CARD_TAG_FLIER", unit.FlyUnit == KSGlobalEnum.UNIT_MOVE_TYPE.FLY);
        Add("CARD_TAG_SHOOTER", battle.Skill(unit.HitSkill) is { ProjectileID: not 0 });
        Add("CARD_TAG_CROWD", card.Count > 1 || unit.Characteristic == KSGlobalEnum.UNIT_CHARACTERISTIC.MULTI_UNIT);
        Add("CARD_TAG_TOUGH", unit.Characteristic == KSGlobalEnum.UNIT_CHARACTERISTIC.SINGLE_TANK);
        Add("CARD_TAG_SPLASH", unit.Characteristic == KSGlobalEnum.UNIT_CHARACTERISTIC.AREA_ATTACKER);
        Add("CARD_TAG_SIEGE", unit.TargetsType != KSGlobalEnum.UNIT_TARGET.ALL);
        return list;

        void Add(string text, bool holds)
        {
            if (holds) list.Children.Add(Element("item", ("TagID", Text(text))));
        }
    }

    private Element Present(AutoGen.Item item)
    {
        // A shard is as rare as its card.
        var rarity = battle.Cards.TryGetValue(CoreID.FromCombined(item.SynthesisTarget).ID, out var card) ? card.Record.Rarity : item.MaterialRarity;
        var element = Element("item",
            ("ID", item.SerialNumber), ("Rarity", (KSGlobalEnum.CARD_RARITY)rarity), ("LargeIcon", item.Icon),
            ("NameID", item.Name is [var name, ..] ? name.ID : 0), ("DescriptionID", item.Description));
        var tags = Element("TagList");
        tags.Children.Add(Element("item", ("TagID", Text(item.Type == Shard ? "ITEM_TAG_SHARD" : "ITEM_TAG_PART"))));
        element.Children.Add(tags);
        return element;
    }

    private Element Present(AutoGen.Resources currency) => Element("item",
        ("ID", currency.SerialNumber), ("Rarity", KSGlobalEnum.CARD_RARITY.COMMON), ("LargeIcon", currency.Icon),
        ("NameID", Text(currency.Type switch
        {
            AutoGen.EResourcesType.Resource => "GOLD",
            AutoGen.EResourcesType.Stone => "STONE",
            _ => "TICKETS",
        })));

    private void AddUnit(Element rows, CardDef card, UnitDef unit)
    {
        var field = $"Unit:{unit.ID}:";
        AddRow(rows, "heart", "CARD_INFO_HEALTH", "UnitHP", All, "", unit.ID);
        if (card.Count > 1) AddRow(rows, "count", "CARD_INFO_COUNT", "FieldNumber", All, $"Card:{card.ID}:{nameof(card.Count)}");
        if (DamageOf(AttackOf(card, unit)) is { } damage)
        {
            AddRow(rows, "sword", "CARD_INFO_DAMAGE", "EffectDamage", All, "", damage);
            AddRow(rows, "bolt", "CARD_INFO_DAMAGE_A_SECOND", "EffectDamageAvg", Detail, field + nameof(unit.HitSpeed), damage);
            AddRow(rows, "clock", "CARD_INFO_HIT_SPEED", "FieldNumber", Detail, field + nameof(unit.HitSpeed));
            // The other side of a card can reach farther with the same unit.
            if (card.Record.PromptMaxRange > unit.Record.MaxRange)
                AddRow(rows, "range", "CARD_INFO_RANGE", "FieldNumber", Detail, $"Card:{card.ID}:{nameof(card.Record.PromptMaxRange)}");
            else if (unit.MaxRange > ArmsLength) AddRow(rows, "range", "CARD_INFO_RANGE", "FieldNumber", Detail, field + nameof(unit.MaxRange));
            AddRow(rows, "area", "CARD_INFO_TARGETS", "StringID", Detail, "", Text(TargetsOf(unit)));
        }
        if (PowerOf(card) is { } power) AddRow(rows, "flame", "CARD_INFO_POWER", "LevelInterpreted", Detail, "", power.ID);
        if (WardenOf(card) is { } warden) AddRow(rows, "shield", "CARD_INFO_WARDEN", "LevelInterpreted", Detail, "", warden.ID);
        if (unit.Speed > FInt32.Zero) AddRow(rows, "speed", "CARD_INFO_SPEED", "FieldNumber", Detail, field + nameof(unit.Speed));
        if (unit.MaxExistTime > 0) AddRow(rows, "hourglass", "CARD_INFO_LIFE_TIME", "FieldNumber", Detail, field + nameof(unit.MaxExistTime));
        AddHelpers(rows, unit);
    }

    /// <summary>Those whom a unit calls have its level.</summary>
    private void AddHelpers(Element rows, UnitDef unit)
    {
        var call = unit.Record.DisplayedSkill1;
        if (EffectOf(call, KSEffect.EFFECT_TYPE.SUMMON) is not { } summon || battle.Unit(summon.EffectCond1.Int) is not { } helper) return;
        if (records.Store.getCoreObject<AutoGen.Skill>(call) is { CD: > 0 and < ForEver })
            AddRow(rows, "count", "CARD_INFO_HELPERS", "FieldNumber", Detail, $"Skill:{call}:{nameof(AutoGen.Skill.CD)}");
        AddRow(rows, "heart", "CARD_INFO_HELPERS_HEALTH", "UnitHP", Detail, "", helper.ID);
        if (DamageOf(helper.Record.HitSkill) is { } damage)
            AddRow(rows, "sword", "CARD_INFO_HELPERS_DAMAGE", "EffectDamage", Detail, "", damage);
    }

    private void AddSpell(Element rows, CardDef card)
    {
        if (DamageOf(card.CallID) is { } damage)
        {
            AddRow(rows, "sword", "CARD_INFO_DAMAGE", "EffectDamage", All, "", damage);
            AddRow(rows, "core", "CARD_INFO_CORE_DAMAGE", "EffectTowerDamage", Detail, "", damage);
        }
        if (BuffOf(card.CallID) is { } buff)
            AddRow(rows, "hourglass", "CARD_INFO_LASTS", "LeveledCustomInterpreted", All,
                $"Buff:{buff}:{nameof(AutoGen.Buff.MinDurationTime)},Buff:{buff}:{nameof(AutoGen.Buff.MaxDurationTime)}");
        if (card.Type == KSGlobalEnum.CARD_TYPE.RACE_SKILL)
            AddRow(rows, "clock", "CARD_INFO_COOL_DOWN", "FieldNumber", All, $"Skill:{card.CallID}:{nameof(AutoGen.Skill.CD)}");
        if (card.Record.PromptMaxRange > 0)
            AddRow(rows, "area", "CARD_INFO_RADIUS", "FieldNumber", Detail, $"Card:{card.ID}:{nameof(card.Record.PromptMaxRange)}");
    }

    /// <summary>What a race can do beside its cards. Its cores tell of it.</summary>
    private CardDef? PowerOf(CardDef core) => core.Type != KSGlobalEnum.CARD_TYPE.CORE ? null : battle.Cards.Values.FirstOrDefault(card =>
        card.Type == KSGlobalEnum.CARD_TYPE.RACE_SKILL && card.Record.Race == core.Record.Race);

    /// <summary>The units that come out of a race's towers when one of them falls.</summary>
    private CardDef? WardenOf(CardDef core)
    {
        if (core.Type != KSGlobalEnum.CARD_TYPE.CORE) return null;
        var towers = battle.Cards.Values.Where(card => card.Type == KSGlobalEnum.CARD_TYPE.CORE && card.Record.Race == core.Record.Race);
        var wardens = from tower in towers
                      let unit = battle.Unit(tower.CallID)
                      where unit is not null && unit.UnitType == KSGlobalEnum.UNIT_TYPE.CORE
                      let summon = EffectOf(unit.Record.OtherSkill1, KSEffect.EFFECT_TYPE.FUSION_CORE_SUMMON)
                      where summon is not null
                      select summon.EffectCond1.Int;
        return battle.Cards.Values.FirstOrDefault(card => card != core && wardens.Contains(card.CallID));
    }

    private static string TargetsOf(UnitDef unit) =>
        unit.TargetsType != KSGlobalEnum.UNIT_TARGET.ALL ? "CARD_INFO_TARGETS_BUILDINGS"
        : unit.AirFire == KSGlobalEnum.UNIT_ATTACK.GROUND ? "CARD_INFO_TARGETS_GROUND" : "CARD_INFO_TARGETS_ALL";

    /// <summary>The unit's own attack, unless the card gives it a weapon that reaches farther.</summary>
    private int AttackOf(CardDef card, UnitDef unit) => card.SpecialSkillIDs
        .Select(skill => battle.Buff(EffectOf(skill, KSEffect.EFFECT_TYPE.BUFF)?.EffectCond1.Int ?? 0))
        .FirstOrDefault(buff => buff?.BuffEffect == KSQXBuff.BUFF_EFFECT.NEAR_TO_FAR)?.BuffCond2.Int ?? unit.Record.HitSkill;

    /// <summary>The first effect that hurts.</summary>
    private int? DamageOf(int skillID) => EffectOf(skillID, KSEffect.EFFECT_TYPE.DAMAGE)?.ID;

    /// <summary>The first buff that passes again.</summary>
    private int? BuffOf(int skillID) => EffectOf(skillID, KSEffect.EFFECT_TYPE.BUFF) is { } effect
        && records.Store.getCoreObject<AutoGen.Buff>(effect.EffectCond1.Int) is { MaxDurationTime: < ForEver } buff ? buff.SerialNumber : null;

    /// <summary>The first effect of a kind, of the skill or of those that follow it.</summary>
    private EffectDef? EffectOf(int skillID, KSEffect.EFFECT_TYPE type)
    {
        var seen = new HashSet<int>();
        for (var skill = battle.Skill(skillID); skill is not null && seen.Add(skill.ID); skill = battle.Skill(skill.TriggeredSkill))
            foreach (var id in skill.EffectIDs)
                if (battle.Effect(id) is { } effect && effect.EffectType == type)
                    return effect;
        return null;
    }

    private void AddRow(Element rows, string icon, string text, string formula, string present, string parameter, int link = 0) =>
        rows.Children.Add(Element("item",
            ("icon", $"icons/{icon}"), ("descriptionId", Text(text)), ("valueType", formula), ("parameter", parameter), ("linkId", link),
            ("present", present)));

    private int Text(string name) => records.Find(Texts.Category, name)?.ID.ID ?? throw new InvalidDataException($"there is no text {name}");

    private Element Element(string name, params (string Name, object Value)[] settings) => new(name, place)
    {
        Settings = [.. from setting in settings
                       let value = Convert.ToString(setting.Value, CultureInfo.InvariantCulture)
                       where value is not ("" or "0")
                       select new Setting(setting.Name, value, place)],
    };
}
