using AutoGen;

namespace Quorvex.Server;

/// <summary>Somebody who came by a player's invitation.</summary>
/// <param name="Paid">The tickets that he has brought already.</param>
internal readonly record struct Referral(Player Friend, int Crowns, int Paid, long Since, long LastLogin)
{
    public const int CrownsWanted = 10;

    /// <summary>The tickets that wait.</summary>
    public int Reward => (Crowns >= CrownsWanted ? Referrals.FirstArena.Recommender : 0) + ArenaTickets - Paid;

    /// <summary>As the client counts: 0 was received, less is not there yet.</summary>
    public KSRecommendInfo Info => new() { Crown = Crowns, Reward = Reward > 0 ? Reward : Crowns < CrownsWanted ? -1 : 0 };

    public bool IsThere => !IsIdle(Lookups.UnixNow) && GuildLife.IsOnline(Friend);

    public bool IsIdle(long now) => now - LastLogin > (long)KSGameConfigDataCenter.GConfig.FriendDelDays * Days.Length;

    private int ArenaTickets
    {
        get
        {
            var reached = KSArenaConfigDataCenter.GetArena(Friend.Account.HighestTrophy);
            return KSArenaConfigDataCenter.Arenas.Where(arena => arena.Arena <= reached).Sum(arena => arena.Friend);
        }
    }
}

/// <summary>Whom a player has invited, and who invited him. Both are his friends; nobody else is.</summary>
internal sealed class Referrals(World world, Player player)
{
    private const string Subject = "Inviter";

    public static ArenaConfig FirstArena => KSArenaConfigDataCenter.Arenas.First(arena => arena.Arena == 1);

    private static GameConfig Rules => KSGameConfigDataCenter.GConfig;

    private Newcomers Newcomers => new(world, player);

    /// <summary>Those who came: who is there, then the latest.</summary>
    public List<Referral> All
    {
        get
        {
            var people = player.Held<RecommendEntity>(player.Account.Recommend)
                .Select(entity => (Entity: entity, Friend: world.Find(entity.Recommended![0].ID)!))
                .Select(known => new Referral(known.Friend, known.Entity.Value, known.Entity.Level, InviterOf(known.Friend).Since, LastLogin(known.Friend)))
                .ToList();
            return [.. people.Concat(Newcomers.All.OrderByDescending(static one => one.Reward > 0).Take(Rules.RecommendMax - people.Count))
                .OrderByDescending(static referral => referral.IsThere).ThenByDescending(static referral => referral.Since)];
        }
    }

    /// <summary>His friends, with the moment from which on they are.</summary>
    public IEnumerable<(Player Player, long Since, long LastLogin)> Friends
    {
        get
        {
            var friends = All.Select(referral => (referral.Friend, referral.Since, referral.LastLogin));
            // Whoever has removed him is no friend either.
            if (InviterOf(player) is not { Account: not 0 } known || world.Find(known.Account) is not { } host || Entity(host, player.ID) is null) return friends;
            var inviter = (host, known.Since, LastLogin(host));
            return GuildLife.IsOnline(host) ? friends.Prepend(inviter) : friends.Append(inviter);
        }
    }

    /// <summary>The player came by an invitation. Another one brings him back to an inviter who has removed him, without rewards for the past.</summary>
    public ErrorCode Join(int inviter)
    {
        var first = InviterOf(player).Account;
        if (first != 0 && (first != inviter || (world.Find(first) is { } friend && Entity(friend, player.ID) is not null))) return ErrorCode.ERROR_RECOMMEND_ALREADY_EXIST;
        if (world.Find(inviter) is not { } host || world.Cast.Has(inviter)) return ErrorCode.ERROR_ACCOUNT_NOT_FOUND;
        for (var above = host; above is not null; above = world.Find(InviterOf(above).Account))
            if (above == player) return ErrorCode.ERROR_RECOMMEND_OWNER_ERROR;
        if (host.Account.Recommend?.Length >= Rules.RecommendMax)
        {
            // Strangers must not fill the list: the oldest goes who has brought nothing.
            if (host.Held<RecommendEntity>(host.Account.Recommend).FirstOrDefault(static known => known.Value == 0) is not { } idle) return ErrorCode.ERROR_RECOMMEND_LIMIT_REACHED;
            Drop(host, idle);
        }
        Memo.Write(world, player, Subject, new Inviter { Account = inviter, Since = Lookups.UnixNow });
        var entity = world.Changes.Add<RecommendEntity>(host);
        (entity.Recommend, entity.Recommended) = ([host.Account.ID], [player.Account.ID]);
        host.Account.Recommend = [.. host.Account.Recommend ?? [], entity.ID];
        if (first != 0)
        {
            entity.Value = Referral.CrownsWanted;
            entity.Level = new Referral(player, entity.Value, Paid: 0, Since: 0, LastLogin: 0).Reward;
            return ErrorCode.SUCCEED;
        }
        new Mailbox(world, player).Send(
            EMailType.EMT_INVITE_CODE_ENTERED, KSGlobalString.MAIL_INVITED, KSGlobalString.MAIL_INVITED_TEXT,
            new() { [$"{Goods.TicketID}"] = FirstArena.Recommended });
        return ErrorCode.SUCCEED;
    }

    /// <summary>The player's crowns count for whoever invited him.</summary>
    public void Score(int crowns)
    {
        if (InviterOf(player).Account is not 0 and var inviter && world.Find(inviter) is { } host && Entity(host, player.ID) is { } entity)
            entity.Value = Goods.Sum(entity.Value, crowns);
    }

    /// <summary>Takes the tickets that somebody has brought.</summary>
    public void Receive(Referral referral)
    {
        var tickets = referral.Reward;
        new Rewards(world, player).Give(Goods.TicketID, tickets);
        if (Entity(player, referral.Friend.ID) is { } entity) entity.Level += tickets;
        else Newcomers.Pay(referral.Friend.ID, referral.Paid + tickets);
    }

    public ErrorCode Remove(int friend)
    {
        var now = Lookups.UnixNow;
        var account = player.Account;
        if (All.Find(referral => referral.Friend.ID == friend) is not { Friend: not null } found) return ErrorCode.ERROR_RECOMMEND_ENTITY_NOT_FOUND;
        if (!found.IsIdle(now)) return ErrorCode.ERROR_RECOMMEND_DAYS_REACHED_NOT_YET;
        if (account.FriendDelRefresh <= now) (account.FriendDelRefresh, account.FriendDelCount) = (Days.Tomorrow(now), 0);
        if (account.FriendDelCount >= Rules.FriendDelMax) return ErrorCode.ERROR_RECOMMEND_LIMIT_REACHED;
        account.FriendDelCount++;
        if (found.Reward > 0) Receive(found);
        if (Entity(player, friend) is { } entity) Drop(player, entity);
        else Newcomers.Remove(friend);
        return ErrorCode.SUCCEED;
    }

    /// <summary>The player's account ends: whoever invited him has one friend less.</summary>
    public void Leave()
    {
        if (world.Find(InviterOf(player).Account) is { } host && Entity(host, player.ID) is { } entity) Drop(host, entity);
    }

    private void Drop(Player host, RecommendEntity entity)
    {
        host.Account.Recommend = [.. host.Account.Recommend!.Where(id => id != entity.ID)];
        world.Changes.Remove(entity);
    }

    private static RecommendEntity? Entity(Player host, int friend) =>
        host.Held<RecommendEntity>(host.Account.Recommend).FirstOrDefault(entity => entity.Recommended![0].ID == friend);

    private static Inviter InviterOf(Player player) => Memo.Read<Inviter>(player, Subject);

    private long LastLogin(Player friend) =>
        friend.Sessions.Count > 0 || world.Cast.Has(friend.ID) ? Lookups.UnixNow : friend.Account.LastLoginDate;

    private sealed record Inviter
    {
        public int Account { get; init; }
        public long Since { get; init; }
    }
}
