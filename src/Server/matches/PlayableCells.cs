using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>
/// Where a seat's cards may go by a rule. A player sees the battle late, and the boss that guards keep near walks about, so a cell
/// stays good for a while.
/// </summary>
internal sealed class PlayableCells(BattleSim sim, QXBattlePlayerID seat, KSGlobalEnum.CARD_DEPLOY_RULE rule)
{
    /// <summary>In turns: five seconds.</summary>
    private const int LongestDelay = 20;

    private readonly DeployZone zone = new(sim, seat);
    private readonly int[,] lastOpen = new int[sim.Grid.Width, sim.Grid.Height];
    private int turn = LongestDelay;

    /// <summary>Another turn begins.</summary>
    public void Turn()
    {
        turn++;
        zone.Follow(rule);
        var isAnyOpen = false;
        for (var x = 0; x < sim.Grid.Width; x++)
            for (var y = 0; y < sim.Grid.Height; y++)
                if (!zone.IsClosed(x, y))
                {
                    lastOpen[x, y] = turn;
                    isAnyOpen = true;
                }
        // With everything closed a card goes where it was dropped.
        if (isAnyOpen) return;
        for (var x = 0; x < sim.Grid.Width; x++)
            for (var y = 0; y < sim.Grid.Height; y++)
                lastOpen[x, y] = turn;
    }

    /// <param name="size">Of a building; others take one cell.</param>
    public bool Hold(KSGridComponent? size, Byte2 cell)
    {
        var (minX, minY, maxX, maxY) = KSBattleGrid.GetGridMinMax(cell, size?.Width ?? 1, size?.Height ?? 1, seat.Side);
        for (var x = minX; x <= maxX; x++)
            for (var y = minY; y <= maxY; y++)
                if (!sim.Grid.Contains(x, y) || turn - lastOpen[x, y] > LongestDelay)
                    return false;
        return true;
    }
}
