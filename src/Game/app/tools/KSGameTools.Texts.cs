using System.Globalization;
using static Quorvex.KSGlobalEnum;

namespace Quorvex.Game;

/// <summary>Words, colours and pictures that the screens of the lobby share.</summary>
public static partial class KSGameTools
{
    /// <summary>A price with its coin, red where the player cannot pay it.</summary>
    /// <param name="held">What he has of that coin.</param>
    /// <param name="coin">The name or number of its picture.</param>
    public static string Price(long price, int? held, string coin) =>
        Text.Of($"<color={(held < price ? KSGlobalDefine.AMOUNT_NOT_ENOUGH_COLOR : "#FFFFFF")}>{price:N0}</color> <sprite={coin}>");

    /// <summary>A large number for a small place, such as 34.5k.</summary>
    public static string Short(int count) => count < 10_000 ? Text.Of($"{count:N0}") : Text.Of($"{count / 100 / 10m:0.#}k");

    /// <summary>Copies of a card, of those that the next level needs. What is left over at the highest level can still be given to others.</summary>
    public static string Copies2String(int count, int needed) =>
        needed > 0 ? Text.Of($"{count:N0}/{needed:N0}")
        : count > 0 ? Text.Of($"{QXLocalization.Get(KSGlobalString.CARD_LEVEL_MAX)} · {count:N0}")
        : QXLocalization.Get(KSGlobalString.CARD_LEVEL_MAX);

    /// <summary>The day of a moment that the server tells.</summary>
    public static string Date2String(long timestamp) => $"{KSChestConfigDataCenter.ConvertTimestamp(timestamp):yyyy'.'MM'.'dd}";

    /// <summary>The same day as the player's language writes it.</summary>
    public static string ShortDate(long timestamp) =>
        KSChestConfigDataCenter.ConvertTimestamp(timestamp).ToString(QXLocalization.Get(KSGlobalString.DATE_FORMAT), CultureInfo.InvariantCulture);

    /// <summary>Empty for a card without one of the four rarities.</summary>
    public static string Rarity2String(CARD_RARITY rarity) => rarity switch
    {
        CARD_RARITY.COMMON => QXLocalization.Get(KSGlobalString.CARD_RARITY_COMMON),
        CARD_RARITY.RARE => QXLocalization.Get(KSGlobalString.CARD_RARITY_RARE),
        CARD_RARITY.EPIC => QXLocalization.Get(KSGlobalString.CARD_RARITY_EPIC),
        CARD_RARITY.LENGENDARY => QXLocalization.Get(KSGlobalString.CARD_RARITY_LENGENDARY),
        _ => "",
    };

    public static Color Rarity2Color(CARD_RARITY rarity) => Color.Parse(ColorOf(rarity));

    /// <summary>The rarity's name in its colour, for labels with markup.</summary>
    public static string RarityWithColor(CARD_RARITY rarity) =>
        Rarity2String(rarity) is { Length: > 0 } name ? $"<color={ColorOf(rarity)}>{name}</color>" : "";

    /// <summary>The two largest parts of a duration, or only the largest.</summary>
    public static string TimeSpan2String(TimeSpan span, bool single = false)
    {
        if (span.Days >= 1) return Parts(KSGlobalString.TIME_FORMAT6, span.Days, KSGlobalString.TIME_FORMAT4, span.Hours);
        if (span.Hours >= 1) return Parts(KSGlobalString.TIME_FORMAT4, span.Hours, KSGlobalString.TIME_FORMAT5, span.Minutes);
        if (span.Minutes >= 1) return Parts(KSGlobalString.TIME_FORMAT5, span.Minutes, KSGlobalString.TIME_FORMAT3, span.Seconds);
        return Part(KSGlobalString.TIME_FORMAT3, span.Seconds);

        string Parts(int large, int count, int small, int rest) =>
            rest < 1 || single ? Part(large, count) : $"{Part(large, count)} {Part(small, rest)}";

        static string Part(int format, int count) => QXLocalization.Get(format, count);
    }

    /// <summary>The picture of an arena; null for a number that none has.</summary>
    public static Sprite? Arena2Sprite(int arena) =>
        AutoGen.ArenaConfig.Resolve(KSArenaConfigDataCenter.FirstArena + arena) is { } record ? KSSpriteManager.GetSprite(record.Icon) : null;

    /// <summary>A member's rank; empty for those without a title.</summary>
    public static string GuildIdentity2String(AutoGen.EGuildIdentity identity) => identity switch
    {
        AutoGen.EGuildIdentity.Leader => QXLocalization.Get(KSGlobalString.GUILD_IDENTITY_LEADER),
        AutoGen.EGuildIdentity.CoLeader => QXLocalization.Get(KSGlobalString.GUILD_IDENTITY_CO_LEADER),
        AutoGen.EGuildIdentity.Officer => QXLocalization.Get(KSGlobalString.GUILD_IDENTITY_OFFICER),
        AutoGen.EGuildIdentity.Trainee => QXLocalization.Get(KSGlobalString.GUILD_IDENTITY_TRAINEE),
        _ => "",
    };

    /// <summary>Those who decide are seen at once.</summary>
    public static Color GuildIdentity2Color(AutoGen.EGuildIdentity identity) => Color.Parse(identity switch
    {
        AutoGen.EGuildIdentity.Leader => "#C2541B",
        AutoGen.EGuildIdentity.CoLeader or AutoGen.EGuildIdentity.Officer => "#2E74DC",
        _ => "#8A7AA0",
    });

    private static string ColorOf(CARD_RARITY rarity) => rarity switch
    {
        CARD_RARITY.RARE => "#cbff5a",
        CARD_RARITY.EPIC => "#c573ff",
        CARD_RARITY.LENGENDARY => "#ffbd46",
        _ => "#FFFFFF",
    };
}
