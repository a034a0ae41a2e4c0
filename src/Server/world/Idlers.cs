namespace Quorvex.Server;

/// <summary>
/// Anybody can make as many accounts as he likes, so those of strangers make room for each other: those who have only logged in, and
/// those who have done something. Whoever has played a match to its end or comes back on another day stays.
/// </summary>
public sealed class Idlers(World world)
{
    internal Player Make(long now)
    {
        var player = NewAccount.Make(world, now);
        Enter(Names.Idle, player);
        return player;
    }

    /// <summary>He has done something.</summary>
    internal void Notice(Player player)
    {
        if (Find(Names.Idle, player) is not { } name) return;
        world.Changes.Remove(name);
        Enter(Names.Guest, player);
    }

    /// <summary>He is no stranger.</summary>
    internal void Keep(Player player)
    {
        foreach (var name in (Name?[])[Find(Names.Idle, player), Find(Names.Guest, player)])
            if (name is { } own) world.Changes.Remove(own);
    }

    private Name? Find(string ring, Player player) => world.Names.Find(ring, $"{player.ID}");

    private void Enter(string ring, Player player)
    {
        var others = world.Names.Starting(ring, "");
        if (others.Count >= Limits.StrangeAccounts)
        {
            // Numbers count down. Players who could not go while their match was under way go now.
            var playing = world.Matches.People;
            foreach (var oldest in others.OrderByDescending(static name => name.Account).Select(name => world.Find(name.Account)).OfType<Player>()
                .Where(other => other.Sessions.Count == 0 && !playing.Contains(other)).Take(others.Count - Limits.StrangeAccounts + 1).ToArray())
                Forget(oldest);
        }
        world.Changes.Set(new(ring, $"{player.ID}", player.ID));
    }

    private void Forget(Player player)
    {
        if (Guilds.Of(player.Account) is not null) world.Guilds.Leave(player);
        new Referrals(world, player).Leave();
        var matches = player.Account.GameRecordList ?? [];
        world.Remove(player);
        world.Matches.Records.Release(matches);
    }
}
