/*
 * Works out the figure that a card's row shows at a given level, and puts it into words. GetValue
 * chooses by valueType between fixed text, a localized text, a record's field and numbers that
 * follow from the level. What linkId means depends on that choice: a record, a text, another card,
 * or a switch for the factor behind a field. Attribute2Str then formats the result, and the level
 * caps come from the game config, which has to be there first.
 */
using System.Globalization;

namespace Quorvex.Game;

// What the rows tell at a level of the card.
public sealed partial class QXCard
{
    /// <summary>A row's text with this value, without the label that stands before it.</summary>
    public static string Attribute2Str(Info info, object? value)
    {
        var text = QXLocalization.Get(info.descriptionId);
        // "Speed: {0} m" is cut to "{0} m", so 3 gives "3 m"; a text without a brace leaves the
        // bare value.
        return text.IndexOf('{') is var start and >= 0 ? Text.Format(text[start..], value) : Text.Format("{0}", value);
    }

    /// <summary>
    /// LeveledCustomInterpreted spreads its growth over this cap less one: from 10 to 20 with a cap
    /// of 11, each level adds 1.
    /// </summary>
    public static int GetDefaultCardMaxLV(KSGlobalEnum.CARD_RARITY rarity)
    {
        var config = KSGameConfigDataCenter.GConfig;
        return rarity switch
        {
            KSGlobalEnum.CARD_RARITY.RARE => config.RareCardMaxLV,
            KSGlobalEnum.CARD_RARITY.EPIC => config.EpicCardMaxLV,
            KSGlobalEnum.CARD_RARITY.LENGENDARY => config.LegendaryCardMaxLV,
            _ => config.CommonCardMaxLV,
        };
    }

    /// <summary>
    /// Only getLevelInterpreted measures with these caps; a rarity without its own arm takes the
    /// common one.
    /// </summary>
    public static int GetCompetitionRulesMaxLV(KSGlobalEnum.CARD_RARITY rarity)
    {
        var config = KSGameConfigDataCenter.GConfig;
        return rarity switch
        {
            KSGlobalEnum.CARD_RARITY.RARE => config.CompetitionRulesMaxRareCardLV,
            KSGlobalEnum.CARD_RARITY.EPIC => config.CompetitionRulesMaxEpicCardLV,
            KSGlobalEnum.CARD_RARITY.LENGENDARY => config.CompetitionRulesMaxLegendaryCardLV,
            _ => config.CompetitionRulesMaxCommonCardLV,
        };
    }

    public sealed partial class Info
    {
        private const int Multiplied = 1;

        /// <summary>
        /// Asking for All also finds rows marked Detail or Brief, while a row marked All answers to
        /// every type.
        /// </summary>
        public bool HasPresent(Present type) =>
            present == Present.All || (present is Present.Detail or Present.Brief && (type == present || type == Present.All));

        /// <summary>The row's value at a level of the card: a text or a number.</summary>
        public object? GetValue(QXContentCollection collection, AutoGen.Card? card, int level) => valueType switch
        {
            Formula.FixedValue => parameter,
            Formula.FieldNumber => FieldOf(parameter) ?? 0,
            Formula.StringID => QXLocalization.Get(linkId),
            Formula.LevelInterpreted => getLevelInterpreted(collection, card, level),
            Formula.UnitHP => Record<AutoGen.Unit>(linkId) is { } unit ? Grown(unit.MinHP, (float)unit.HpMultiplier, level) : 0,
            Formula.EffectDamage => Damage(level),
            Formula.EffectDamageAvg => Damage(level) / (float)(FieldOf(parameter) ?? 0),
            Formula.EffectTowerDamage => Record<AutoGen.Effect>(linkId) is { } effect
                ? Damage(level) * new FInt32(effect.TowerDamageMultiplier).RawValue / FInt32.One.RawValue : 0,
            Formula.CustomInterpreted => FieldPair() is var (start, growth) ? Grown((float)start, (float)growth, level) : 0,
            Formula.LeveledCustomInterpreted => FieldPair() is var (from, to)
                ? from + (level - 1) * ((to - from) / (GetDefaultCardMaxLV((KSGlobalEnum.CARD_RARITY)(card?.Rarity ?? 0)) - 1)) : 0.0,
            _ => null,
        };

        /// <summary>The level at which the card brings another one.</summary>
        public int getLevelInterpreted(QXContentCollection collection, AutoGen.Card? card, int level)
        {
            // Without a card nothing is subtracted below.
            var own = card is null ? 0 : GetCompetitionRulesMaxLV((KSGlobalEnum.CARD_RARITY)card.Rarity);
            int.TryParse(parameter, CultureInfo.InvariantCulture, out var more);
            // Keeps the distance to the cap equal for both cards, shifted by the parameter, which
            // counts as 0 if unreadable. Level 5 of 11 beside a cap of 9 with "1" gives 5 + 9 + 1
            // - 11 = 4.
            return Math.Max(1, level + GetCompetitionRulesMaxLV(collection.GetCard(linkId).Rarity) + more - own);
        }

        /// <summary>
        /// Compound growth from level 1, rounded down: 101 with growth 0.5 is 151 at level 2.
        /// </summary>
        private static int Grown(float start, float growth, int level) => (int)MathF.Floor(start * MathF.Pow(growth + 1, level - 1));

        private static T? Record<T>(int id) where T : CoreObjectProxy, IRecord => CoreObjectProxyManager.Instance.getCoreObject<T>(id);

        /// <summary>
        /// Compound growth too, but reckoned in FInt32 instead of float; an unknown effect does 0.
        /// </summary>
        private int Damage(int level) => Record<AutoGen.Effect>(linkId) is { } effect
            ? (new FInt32(effect.LevelValue1) * FInt32.Pow(FInt32.One + new FInt32(effect.LevelValue2), level - 1)).ToInt() : 0;

        /// <summary>
        /// Both fields must be readable, otherwise the row falls back to 0.
        /// </summary>
        private (double, double)? FieldPair() =>
            parameter.Split(',') is [var first, var second, ..] && FieldOf(first) is { } a && FieldOf(second) is { } b ? (a, b) : null;

        /// <summary>The number in a field that is given as "Unit:100:Speed", with a factor behind it perhaps.</summary>
        private double? FieldOf(string text)
        {
            if (text.Split(':') is not [var category, var number, var field, .. var rest]
                || !int.TryParse(number, CultureInfo.InvariantCulture, out var id)
                || CoreObjectProxyManager.Instance.getCoreObject(category, id) is not { } record)
                return null;
            var value = record.getAttribute(field).ToReal();
            // The factor counts only while linkId is 1: "Unit:100:Speed:0.5" then gives half the
            // speed, otherwise all of it.
            return linkId == Multiplied && rest is [var last, ..] && double.TryParse(last, CultureInfo.InvariantCulture, out var factor)
                ? value * factor : value;
        }
    }
}
