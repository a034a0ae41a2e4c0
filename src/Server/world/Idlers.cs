namespace Quorvex.Server;

/// <summary>Those who have done nothing but log in. Anybody can make as many as he likes, so old ones make room; who does something stays.</summary>
public sealed class Idlers(World world)
{
    internal Player Make(long now)
    {
        var idle = world.Names.Starting(Names.Idle, "");
        // Numbers count down.
        if (idle.Count >= Limits.IdleAccounts &&
            idle.OrderByDescending(name => name.Account).Select(name => world.Find(name.Account)).FirstOrDefault(player => player is { Sessions.Count: 0 }) is { } oldest)
            world.Remove(oldest);
        var player = NewAccount.Make(world, now);
        world.Changes.Set(new(Names.Idle, $"{player.ID}", player.ID));
        return player;
    }

    /// <summary>He has done something.</summary>
    internal void Keep(Player player)
    {
        if (world.Names.Find(Names.Idle, $"{player.ID}") is { } name) world.Changes.Remove(name);
    }
}
