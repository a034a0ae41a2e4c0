namespace Quorvex.Game;

public sealed partial class QXCard
{
    /// <summary>What a row says of its value without the label before it: "Hits every {0:0.#} s" gives "1.2 s".</summary>
    public static string Attribute2Str<T>(Info info, T value) => FormatOf(info) is { } format ? Fill(format, value) : $"{value}";

    /// <summary>The same for a caller that fills it himself.</summary>
    public static string Attribute2Format<T>(Info info, T value) => FormatOf(info) ?? $"{value}";

    /// <summary>What a row is about: "Hits every" of "Hits every {0:0.#} s".</summary>
    public static string Attribute2Caption(Info info)
    {
        var text = QXLocalization.Get(info.descriptionId);
        return text.IndexOf('{', StringComparison.Ordinal) is >= 0 and var end ? text[..end].TrimEnd() : text;
    }

    private static string? FormatOf(Info info)
    {
        var text = QXLocalization.Get(info.descriptionId);
        return text.IndexOf('{', StringComparison.Ordinal) is >= 0 and var start ? text[start..] : null;
    }

    private static string Fill(string format, object? value) => Text.Format(format, value);

    /// <summary>A row that tells one figure of the card.</summary>
    public sealed class Info
    {
        public enum Formula
        {
            FixedValue, FieldNumber, StringID, LevelInterpreted, UnitHP, EffectDamage, EffectDamageAvg, EffectTowerDamage,
            CustomInterpreted, LeveledCustomInterpreted,
        }

        public enum Present { Detail, Brief, All }
        public enum NumberFormat { Raw, Multiplier }

        public Sprite? icon;

        /// <summary>A text with a place for the value.</summary>
        public int descriptionId;

        public Formula valueType;

        /// <summary>What the formula needs beside <see cref="linkId"/>, often a field: "Unit:100:Speed", or two with a comma between them.</summary>
        public string parameter = "";

        /// <summary>The record that the formula reads.</summary>
        public int linkId;

        public Present present;

        /// <summary>Whether fields are multiplied by what stands behind them: "Skill:100:CD:0.5". It lives in <see cref="linkId"/>.</summary>
        public NumberFormat numberFormat
        {
            get => (NumberFormat)linkId;
            set => linkId = (int)value;
        }

        public bool HasPresent(Present type) => present is Present.All || (present == type && type is Present.Detail or Present.Brief);

        public Info Clone() => (Info)MemberwiseClone();

        /// <returns>A text or a number of the formula's own type; null for a formula that nobody knows.</returns>
        public object? GetValue(QXContentCollection collection, AutoGen.Card? card, int level) =>
            Value(collection, GetCompetitionRulesMaxCardLV(card), GetDefaultCardMaxLV(card), level);

        /// <param name="collection">Presents the cards that rows link to.</param>
        /// <param name="card">The card.</param>
        /// <param name="level">Its level.</param>
        /// <param name="useDescription">Puts the value into the row's text; otherwise it stands alone.</param>
        public string GetContent(QXContentCollection collection, AutoGen.Card? card, int level, bool useDescription) =>
            Content(GetValue(collection, card, level), useDescription);

        public string GetContent(QXContentCollection collection, KSGlobalEnum.CARD_RARITY rarity, int level, bool useDescription) =>
            Content(Value(collection, rarity, level), useDescription);

        /// <summary>The row's text, and by how much the next level raises its value.</summary>
        public string GetNextDifferenceValue(QXContentCollection collection, KSGlobalEnum.CARD_RARITY rarity, int level, out float nextDifference)
        {
            nextDifference = 0;
            if (GetDefaultCardMaxLV(rarity) > level)
                nextDifference = (Value(collection, rarity, level), Value(collection, rarity, level + 1)) switch
                {
                    (int now, int next) => next - now,
                    // Players see whole numbers, and add them up.
                    (float now, float next) => Whole(next) - Whole(now),
                    (double now, double next) => (float)next - (float)now,
                    _ => 0,
                };
            return GetContent(collection, rarity, level, true);

            static float Whole(float value) => MathF.Round(value, MidpointRounding.AwayFromZero);
        }

        /// <summary>The level at which a linked card stands beside this one.</summary>
        public int getLevelInterpreted(QXContentCollection collection, AutoGen.Card? card, int level) =>
            LevelBeside(collection, GetCompetitionRulesMaxCardLV(card), level);

        public int getLevelInterpreted(QXContentCollection collection, KSGlobalEnum.CARD_RARITY rarity, int level) =>
            LevelBeside(collection, QXCard.GetCompetitionRulesMaxLV(rarity), level);

        /// <summary>Of the linked card.</summary>
        public int GetCompetitionRulesMaxLV(QXContentCollection collection) => QXCard.GetCompetitionRulesMaxLV(collection.GetCard(linkId).Rarity);

        /// <summary>Reads a field that is named as "Unit:100:Speed".</summary>
        public bool TryParse_FieldNumber(string text, out double number)
        {
            number = 0;
            if (text.Split(':') is not [var category, var id, var field, .. var rest] || !int.TryParse(id, out var serial)
                || CoreObjectProxyManager.Instance.getCoreObject(category, serial) is not { } record)
                return false;
            number = record.getAttribute(field).ToReal();
            if (numberFormat == NumberFormat.Multiplier && rest.Length > 0 && double.TryParse(rest[0], out var factor))
                number *= factor;
            return true;
        }

        public bool TryParse_FieldNumber(out double number) => TryParse_FieldNumber(parameter, out number);

        public bool TryParse_FieldNumber(out double number1, out double number2)
        {
            (number1, number2) = (0, 0);
            if (parameter.Split(',') is not [var first, var second, ..])
                return false;
            if (TryParse_FieldNumber(first, out number1) && TryParse_FieldNumber(second, out number2))
                return true;
            (number1, number2) = (0, 0);
            return false;
        }

        private object? Value(QXContentCollection collection, KSGlobalEnum.CARD_RARITY rarity, int level) =>
            Value(collection, QXCard.GetCompetitionRulesMaxLV(rarity), GetDefaultCardMaxLV(rarity), level);

        private object? Value(QXContentCollection collection, int competitionMax, int levels, int level)
        {
            switch (valueType)
            {
                case Formula.FixedValue:
                    return parameter;
                case Formula.FieldNumber:
                    return TryParse_FieldNumber(out var number) ? number : 0.0;
                case Formula.StringID:
                    return QXLocalization.Get(linkId);
                case Formula.LevelInterpreted:
                    return LevelBeside(collection, competitionMax, level);
                case Formula.UnitHP:
                    return AutoGen.Unit.Resolve(linkId) is { } unit ? Grown(unit.MinHP, unit.HpMultiplier, level) : 0;
                case Formula.EffectDamage:
                    return DamageAt(level);
                case Formula.EffectDamageAvg:
                    TryParse_FieldNumber(out var seconds);
                    return DamageAt(level) / (float)seconds;
                case Formula.EffectTowerDamage:
                    return AutoGen.Effect.Resolve(linkId) is { } effect
                        ? unchecked(DamageAt(level) * new FInt32(effect.TowerDamageMultiplier).RawValue) / FInt32.One.RawValue : 0;
                case Formula.CustomInterpreted:
                    return TryParse_FieldNumber(out var least, out var growth) ? Grown(least, growth, level) : 0;
                case Formula.LeveledCustomInterpreted:
                    return TryParse_FieldNumber(out var first, out var last) ? first + (level - 1) * ((last - first) / (levels - 1)) : 0.0;
                default:
                    return null;
            }
        }

        private string Content(object? value, bool useDescription) =>
            value is null ? "" : Fill(useDescription ? QXLocalization.Get(descriptionId) : "{0}", value);

        private int LevelBeside(QXContentCollection collection, int competitionMax, int level)
        {
            _ = int.TryParse(parameter, out var more);
            return Math.Max(1, level + GetCompetitionRulesMaxLV(collection) + more - competitionMax);
        }

        /// <summary>As the battle reckons it.</summary>
        private int DamageAt(int level) => AutoGen.Effect.Resolve(linkId) is not { } effect ? 0
            : (new FInt32(effect.LevelValue1) * FInt32.Pow(FInt32.One + new FInt32(effect.LevelValue2), level - 1)).ToInt();

        private static int Grown(double first, double growth, int level) =>
            (int)MathF.Floor((float)first * MathF.Pow((float)growth + 1, level - 1));
    }
}
