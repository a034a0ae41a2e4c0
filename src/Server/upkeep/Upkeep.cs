namespace Quorvex.Server;

/// <summary>Brings everything dated of a player up to date. It runs before each of his requests; there are no timers.</summary>
public static class Upkeep
{
    public static void Run(Player player, Changes changes, long now)
    {
    }
}
