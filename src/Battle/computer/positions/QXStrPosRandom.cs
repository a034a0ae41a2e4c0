namespace Quorvex.Battle;

/// <summary>At any enemy within the card's area; without one, anywhere in it.</summary>
public sealed class QXStrPosRandom : QXStrategyPos
{
    internal QXStrPosRandom(QXStrUsageCardDelopy usage) : base(usage) { }

    internal override bool DoChoosePos(int slot)
    {
        using var enemies = Sim.Pools.Units.Rent();
        UnitSearch.CollectEnemies(AI, enemies, AI.Control.Shown(slot)!.Def.DeployRule, flyersToo: true);
        return DoGetTargetPos(slot, enemies.Count > 0
            ? AI.Random.NextItem(enemies).Position
            : Sim.Grid.GridToFPoint(new((byte)AI.Random.Next(Sim.Grid.Width), (byte)AI.Random.Next(Sim.Grid.Height))));
    }
}
