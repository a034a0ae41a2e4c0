using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Server;

/// <summary>Cards that members ask for and give. A gift waits until its receiver collects it.</summary>
internal sealed class Donations(World world)
{
    private const string Category = "GuildGift", Donor = "Donor", Name = "Name", Kind = "Card", Count = "Count";
    private const int MostOfMate = 40, DaysOfWeek = 7;

    /// <summary>What a player gave begins to count anew after a day, and after a week.</summary>
    public static void Refresh(Account account, long now)
    {
        if (account.GuildDonateRefresh is not 0 and var score && score <= now) (account.GuildDonateScore, account.GuildDonateRefresh) = (0, 0);
        if (account.GuildWeekDonacionesRefresh is not 0 and var week && week <= now) (account.GuildWeekDonaciones, account.GuildWeekDonacionesRefresh) = (0, 0);
    }

    /// <summary>What a member has given since the week began. Simulated ones also give to each other while nobody looks.</summary>
    public static int ThisWeek(Player member)
    {
        if (!member.IsSimulated) return member.Account.GuildWeekDonaciones;
        var (now, end) = (Lookups.UnixNow, Days.Next((DayOfWeek)KSGameConfigDataCenter.GConfig.GuildWeekDonacionesRefreshWDay, Lookups.UnixNow));
        var past = 1 - ((end - now) / (double)(DaysOfWeek * Days.Length));
        return member.Account.GuildWeekDonaciones + (int)(new KSRandom(member.ID ^ end).Next(MostOfMate + 1) * past);
    }

    public ErrorCode Ask(Player player, Guild guild, CardEntity copy)
    {
        var (account, card, now) = (player.Account, Card.Resolve(copy.Template)!, Lookups.UnixNow);
        if (account.GuildDonateRequestRefresh > now || KSGuildCenter.RequestTimes(account).ElementAtOrDefault(card.Rarity - 1) >= now)
            return ErrorCode.ERROR_OUT_OF_DATE;
        var most = KSGuildCenter.RequestedCopies(account, card.Rarity);
        if (!KSGuildCenter.CanRequest(account, card) || most < 1) return ErrorCode.ERROR_NOT_QUALIFIED;

        var talk = new GuildTalk(world, guild);
        // One that nobody can help with would block him for ever.
        foreach (var last in talk.All<CGuildChatDonate>().Where(asked => asked.AccID == player.ID))
            talk.Remove(last);
        talk.Add(new CGuildChatDonate { AccID = player.ID, Name = account.PlayerName, CardID = card.SerialNumber, NumberMax = most });
        var again = (int)now + KSGameConfigDataCenter.GConfig.GuildDonateRequestRefresh;
        var times = KSGuildCenter.RequestTimes(account);
        times[card.Rarity - 1] = again;
        (account.GuildDonateRequestRefresh, account.GuildDonateRequestLimit) = (again, string.Join(',', times));
        return ErrorCode.SUCCEED;
    }

    /// <summary>Gives as many of these copies as limits and request allow.</summary>
    public ErrorCode Give(Player donor, Guild guild, int requester, CardEntity copy, int count)
    {
        var talk = new GuildTalk(world, guild);
        if (talk.All<CGuildChatDonate>().Find(asked => asked.AccID == requester) is not { } asked || asked.AccID == donor.ID
            || asked.Number >= asked.NumberMax || asked.CardID != copy.Template || world.Guilds.Member(guild, requester) is not { } receiver)
            return ErrorCode.ERROR_UNAUTHORIZED;
        if (copy.Count < 1) return ErrorCode.ERROR_GUILD_DONATE_CARD_NOT_ENOUGH;
        var (account, rarity) = (donor.Account, Card.Resolve(copy.Template)!.Rarity);
        var before = asked.Record!.GetValueOrDefault(donor.ID);
        count = Math.Min(count, Math.Min(asked.NumberMax - asked.Number, KSGuildCenter.MostToGive(account, rarity, copy.Count, before)));
        if (count < 1) return ErrorCode.ERROR_GUILD_DONATE_SCORE_NOT_ENOUGH;

        copy.Count -= count;
        Pay(account, rarity, count);
        new Tasks(world, donor).Count("donate", count);
        asked.Number += count;
        asked.Record![donor.ID] = before + count;
        talk.Put(asked);
        if (!receiver.IsSimulated) Send(donor, receiver, copy.Template, count);
        return ErrorCode.SUCCEED;
    }

    /// <summary>Hands over what has come.</summary>
    public List<KSGuildDonateInfo> Receive(Player player)
    {
        var gifts = new List<KSGuildDonateInfo>();
        foreach (var gift in player.Records.Values.Where(static record => record.ID.Category == Category).OrderByDescending(static record => record.SerialNumber).ToList())
        {
            var (card, count) = (gift.getAttribute(Kind).ToInt32(), gift.getAttribute(Count).ToInt32());
            gifts.Add(new() { AccID = gift.getAttribute(Donor).ToInt32(), Name = gift.getAttribute(Name).ToString(), CardID = card, Number = count });
            new Rewards(world, player).Give(new CoreID(Card.Category, card), count);
            world.Changes.Remove(gift);
        }
        return gifts;
    }

    private static void Pay(Account account, int rarity, int count)
    {
        var now = Lookups.UnixNow;
        var rules = KSGameConfigDataCenter.GConfig;
        account.Gold = Goods.Sum(account.Gold, (long)KSGuildCenter.DonateBonus(rarity) * count);
        if (account.GuildDonateRefresh == 0) account.GuildDonateRefresh = (int)now + rules.GuildDonateRefresh;
        if (account.GuildWeekDonacionesRefresh == 0) account.GuildWeekDonacionesRefresh = Days.Next((DayOfWeek)rules.GuildWeekDonacionesRefreshWDay, now);
        account.GuildDonateScore += KSGuildCenter.DonateScore(rarity) * count;
        account.GuildDonaciones += count;
        account.GuildWeekDonaciones += count;
    }

    private void Send(Player donor, Player receiver, int card, int count)
    {
        var gift = world.Changes.Add(receiver, Category);
        gift.setAttribute(Donor, donor.ID);
        gift.setAttribute(Name, donor.Account.PlayerName);
        gift.setAttribute(Kind, card);
        gift.setAttribute(Count, count);
        receiver.Tell(EInGameMsgType.Donate, KSGlobalString.GUILD_DONATE_RECEIVE, donor.Account.PlayerName, $"{card}", $"{count}");
    }
}
