namespace Quorvex.Server;

/// <summary>
/// Simulated players who came by a player's invitation, so that one person alone can use the list. They follow from the account
/// and the time; only who was paid or removed is kept.
/// </summary>
internal sealed class Newcomers(World world, Player player)
{
    private const string Subject = "Newcomers";
    private const int AtFirst = 3, Idle = 2, IdleDays = 8, Hour = 3600, Stride = 7;

    private readonly Kept past = Memo.Read<Kept>(player, Subject);

    public IEnumerable<Referral> All
    {
        get
        {
            var (now, begin) = (Lookups.UnixNow, (long)player.Account.CreateDate);
            var beginners = world.Cast.Players.OrderBy(friend => friend.Account.Trophy).ThenBy(friend => friend.ID)
                .Take(KSGameConfigDataCenter.GConfig.RecommendMax).ToList();
            var midnights = (Days.Today(now) - Days.Today(begin)) / Days.Length;
            for (var i = 0; i < Math.Min(AtFirst + midnights, beginners.Count); i++)
            {
                var friend = beginners[(int)(((uint)player.ID + ((uint)i * Stride)) % beginners.Count)];
                if (past.Removed.Contains(friend.ID)) continue;
                var since = i < AtFirst ? begin - i : Days.Today(begin) + ((i - AtFirst + 1L) * Days.Length);
                var crowns = i switch { 0 => 10, 1 => 4, _ => 0 };
                yield return i == Idle
                    ? new(friend, crowns, past.Paid.GetValueOrDefault(friend.ID), since, Math.Max(begin - (IdleDays * Days.Length), friend.Account.LastLoginDate))
                    : new(friend, crowns + (int)((now - since) / Hour), past.Paid.GetValueOrDefault(friend.ID), since, now - (friend.ID & 1023));
            }
        }
    }

    public void Pay(int friend, int tickets)
    {
        past.Paid[friend] = tickets;
        Memo.Write(world, player, Subject, past);
    }

    public void Remove(int friend)
    {
        past.Removed.Add(friend);
        Memo.Write(world, player, Subject, past);
    }

    private sealed record Kept
    {
        public Dictionary<int, int> Paid { get; init; } = [];
        public HashSet<int> Removed { get; init; } = [];
    }
}
