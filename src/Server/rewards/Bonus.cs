using AutoGen;

namespace Quorvex.Server;

/// <summary>After a victory, a watched video brings something more. Once a match, and so often a day.</summary>
public sealed class Bonus(World world, Player player)
{
    private const string Wins = "Bonus", Match = "Match";

    /// <summary>What the player can have now; none without a victory, or where there are no videos.</summary>
    public (ArenaToChest Shown, ChestConfig Chest)? Offer
    {
        get
        {
            var rules = KSGameConfigDataCenter.GConfig;
            if (!rules.ADAvailable || player.Account.RewardedVideoAdCount_win >= rules.MaxRewardedVideoAdCount_win) return null;
            if (player.Secret(Wins) is not { } last || last.getAttribute(Match).ToInt32() == 0) return null;
            var arena = KSArenaConfigDataCenter.GetArena(player.Account.Trophy);
            foreach (var row in CoreObjectProxyManager.Instance.getStaticCoreObjects<ArenaToChest>())
                if (row.getAttribute($"Arena_{arena}").ToCoreIDs() is [var id, ..] && ChestConfig.Resolve(id.ID) is { } chest)
                    return (row, chest);
            return null;
        }
    }

    private CoreObjectProxy Last => world.Changes.Secret(player, Wins);

    public void Remember(MatchOutcome outcome) => Last.setAttribute(Match, outcome.IsWin ? outcome.Match : 0);

    public OpenedChest? TryTake()
    {
        if (Offer is not { Chest: var chest }) return null;
        Last.setAttribute(Match, 0);
        player.Account.RewardedVideoAdCount_win++;
        return new Rewards(world, player).Open(chest);
    }
}
