using AutoGen;

namespace Quorvex;

/// <summary>
/// The rules of gifts between members of a guild. The client shows by them what can be given, and the server decides by the same.
/// </summary>
public static class KSGuildCenter
{
    /// <summary>The numbers are those of a card's rarity.</summary>
    public enum ERarity { None, Normal, Rare, Epic, Legendary }

    /// <summary>A guild's mark is one of so many grounds, and one of so many pictures on it.</summary>
    public const int Marks = 10;

    private const int EveryDay = -1;

    public static string Ground(int number) => $"GB_{number}";
    public static string Picture(int number) => $"GF_{number}";

    /// <summary>Whether members may ask for cards of this rarity today.</summary>
    public static bool CanDonateRequest(ERarity rarity)
    {
        if (CoreObjectProxyManager.Instance.getDefaultCoreObject<GameConfig>() is not { } config)
        {
            Log.Error("[KSGuildCenter::_CanDonateRequest] game config not found");
            return false;
        }
        if (config.GuildDonateRequestLimit.Length == 0) return false;
        var days = RecordTexts.Numbers(config, config.GuildDonateRequestLimit);
        return (int)rarity >= 1 && (int)rarity <= days.Count && days[(int)rarity - 1] is var day
            && (day == EveryDay || day == (int)Lookups.UtcNow.DayOfWeek);
    }

    /// <summary>Whether a card can be asked for now: by its kind, by today's date, and by the time since the last request.</summary>
    public static bool CanRequest(Account account, Card card) =>
        card.Rarity != (int)KSGlobalEnum.CARD_RARITY.LENGENDARY && CanDonateRequest((ERarity)card.Rarity) && !KSLimitDataCenter.IsLimit(card.ID)
        && Lookups.UtcNow > KSChestConfigDataCenter.ConvertTimestamp(RequestTimes(account).ElementAtOrDefault(card.Rarity - 1));

    /// <summary>When each rarity can be asked for again, in seconds since 1970, the most common first.</summary>
    public static List<int> RequestTimes(Account account)
    {
        var times = account.GuildDonateRequestLimit.Length == 0 ? [] : RecordTexts.Numbers(account, account.GuildDonateRequestLimit);
        while (times.Count < (int)ERarity.Epic)
            times.Add(0);
        return times;
    }

    /// <summary>How many copies a request of this player asks for.</summary>
    public static int RequestedCopies(Account account, int rarity) => At(KSArenaConfigDataCenter.GetDonateRequest(account.Trophy), rarity);

    /// <summary>How many copies this player may give to one request.</summary>
    public static int RecordMax(Account account, int rarity) => At(KSArenaConfigDataCenter.GetDonate(account.Trophy), rarity);

    /// <summary>The points that a copy counts towards the day's most.</summary>
    public static int DonateScore(int rarity) => OfRarity(static config => config.GuildDonateScore, rarity);

    /// <summary>The gold for a copy given.</summary>
    public static int DonateBonus(int rarity) => OfRarity(static config => config.GuildDonateBonus, rarity);

    /// <summary>How many copies of a card the player can give to a request.</summary>
    /// <param name="copies">What he has.</param>
    /// <param name="given">What he gave to it before.</param>
    public static int MostToGive(Account account, int rarity, int copies, int given) =>
        Math.Max(0, Math.Min(copies, Math.Min(RecordMax(account, rarity) - given, ScoreLeft(account) / Math.Max(1, DonateScore(rarity)))));

    private static int ScoreLeft(Account account) => KSArenaConfigDataCenter.GetDonateMax(account.Trophy) - account.GuildDonateScore;

    private static int OfRarity(Func<GameConfig, string> text, int rarity)
    {
        var config = KSGameConfigDataCenter.GConfig;
        return At(RecordTexts.Numbers(config, text(config)), rarity);
    }

    private static int At(List<int>? numbers, int rarity) => numbers is not null && rarity >= 1 && rarity <= numbers.Count ? numbers[rarity - 1] : 0;
}
