namespace Quorvex.Battle;

/// <summary>What happens on the field beside the units: spawning, projectiles and ways.</summary>
public sealed class BattleScene
{
    private readonly BattleSim _sim;
    private readonly Pathfinding m_PathFinding;
    private readonly List<KSProjectile> mProjectilePool = [];

    internal BattleScene(BattleSim sim)
    {
        _sim = sim;
        m_PathFinding = new(sim.Grid);
    }

    /// <summary>In flight, in the order in which they were launched.</summary>
    public IReadOnlyList<KSProjectile> Projectiles => mProjectilePool;

    /// <summary>By seat: the cell of a devil's core, and those of a fusion's two towers. Summons and put-downs go there.</summary>
    public Byte2[] DevilStartPos { get; } = new Byte2[QXBattlePlayerID.MaxPlayers];
    public Byte2[] FusionLeftTowerPos { get; } = new Byte2[QXBattlePlayerID.MaxPlayers];
    public Byte2[] FusionRightTowerPos { get; } = new Byte2[QXBattlePlayerID.MaxPlayers];

    internal void CreateCoreUnit() => throw new NotImplementedException("D field");

    /// <summary>A played card: its units come.</summary>
    internal void CardDeploy(QXBattleData.Card card, Byte2 cell, QXBattlePlayerID playerID) =>
        KSDeployAgent.Depoly(_sim, card, cell, playerID);

    /// <summary>Spawns units of one kind around a cell, each set up before it is handed over and before the next comes.</summary>
    internal void UnitSummon(
        QXBattlePlayerID playerID, int unitID, int level, int maxLevel, Byte2 cell, int count, FInt32 deployTime,
        Action<KSQuorvexAI>? spawned = null)
    {
        if (_sim.Content.Unit(unitID) is not { } def)
        {
            _sim.LogError($"[UnitSummon] Model: {unitID} not found. Plz check card CallID & Preload Prefabs.");
            return;
        }
        KSQuorvexAI? first = null;
        for (var i = 0; i < count; i++)
        {
            if (!_sim.Grid.PlacedOnGrid(def, cell, playerID.Side, out var taken)) cell = _sim.Grid.Snap(def, cell, playerID.Side);
            var middle = _sim.Grid.GridToFPoint(cell);
            var position = count == 1 ? middle : KSAIFormation.GetPosition(middle, count, i, playerID.Side);
            var unit = new KSQuorvexAI(_sim, def) { Cells = taken };
            unit.Initial(playerID, level, maxLevel, KSBattleGrid.GetGridOffsetFPos(def, position, playerID.Side), deployTime);
            if (taken is { } area) _sim.View.BlockAdded(area.Min, area.Max);
            spawned?.Invoke(unit);
            first ??= unit;
        }
        if (first is { isPassenger: false } && deployTime > 0)
            _sim.View.DeployBar(first, KSBattleGrid.GetGridOffsetFPos(def, _sim.Grid.GridToFPoint(cell), playerID.Side));
    }

    internal void GetNearlestPath(FVector3 start, FVector3 goal, FInt32 radius, List<FVector3> path) =>
        m_PathFinding.FindPath(start, goal, radius, path);

    internal void AddProjectile(KSProjectile projectile)
    {
        mProjectilePool.Add(projectile);
        _sim.View.ProjectileAdded(projectile);
    }

    internal void DoGameTurn()
    {
        for (var i = 0; i < mProjectilePool.Count;)
        {
            var projectile = mProjectilePool[i];
            if (projectile.Expired)
            {
                mProjectilePool.RemoveAt(i);
                _sim.View.ProjectileRemoved(projectile);
                continue;
            }
            try { projectile.Do(); }
            catch (Exception error) when (_sim.Survives(error, projectile.Def)) { projectile.Expired = true; }
            i++;
        }
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        for (var seat = 0; seat < _sim.Data.PlayerCount; seat++)
        {
            v.Value(nameof(DevilStartPos), DevilStartPos[seat]);
            v.Value(nameof(FusionLeftTowerPos), FusionLeftTowerPos[seat]);
            v.Value(nameof(FusionRightTowerPos), FusionRightTowerPos[seat]);
        }
        for (var i = 0; i < mProjectilePool.Count; i++)
        {
            v.Begin("Projectile", i);
            mProjectilePool[i].Visit(ref v);
            v.End();
        }
    }
}
