namespace Quorvex.Battle;

/// <summary>What happens on the field beside the units: spawning, projectiles and ways.</summary>
public sealed class BattleScene
{
    private readonly BattleSim sim;
    private readonly Pathfinding m_PathFinding;
    private readonly List<KSProjectile> mProjectilePool = [];

    internal BattleScene(BattleSim sim)
    {
        this.sim = sim;
        m_PathFinding = new(sim.Grid);
    }

    /// <summary>In flight, in the order in which they were launched.</summary>
    public IReadOnlyList<KSProjectile> Projectiles => mProjectilePool;

    /// <summary>For whoever looks later: their ruins stay.</summary>
    [View] public List<KSQuorvexAI> FallenCores { get; } = [];

    /// <summary>By seat: the cell of a devil's core, and those of a fusion's two towers. Summons and put-downs go there.</summary>
    public Byte2[] DevilStartPos { get; } = new Byte2[QXBattlePlayerID.MaxPlayers];
    public Byte2[] FusionLeftTowerPos { get; } = new Byte2[QXBattlePlayerID.MaxPlayers];
    public Byte2[] FusionRightTowerPos { get; } = new Byte2[QXBattlePlayerID.MaxPlayers];

    /// <summary>Sets up everybody's cores, seat by seat.</summary>
    internal void CreateCoreUnit()
    {
        for (var seat = 0; seat < sim.Data.PlayerCount; seat++)
            CreateCores(sim.Data.Players[seat]);
    }

    /// <summary>The middles of the cells on which cores will stand. The view needs them before anything is placed.</summary>
    public IEnumerable<FVector3> CorePlaces()
    {
        for (var seat = 0; seat < sim.Data.PlayerCount; seat++)
        {
            var player = sim.Data.Players[seat];
            foreach (var (cardID, cell) in LayoutOf(player)?.Cores ?? [])
                if (cardID != 0)
                    yield return sim.Grid.GridToFPoint(player.PlayerID.Side == 1 ? Mirrored(cell) : cell);
        }
    }

    /// <summary>A played card: its units come.</summary>
    internal void CardDeploy(QXBattleData.Card card, Byte2 cell, QXBattlePlayerID playerID) =>
        KSDeployAgent.Depoly(sim, card, cell, playerID);

    /// <summary>Spawns units of one kind around a cell, each set up before it is handed over and before the next comes.</summary>
    internal void UnitSummon(
        QXBattlePlayerID playerID, int unitID, int level, int maxLevel, Byte2 cell, int count, FInt32 deployTime,
        Action<KSQuorvexAI>? spawned = null)
    {
        if (sim.Content.Unit(unitID) is not { } def)
        {
            sim.LogError($"[UnitSummon] Model: {unitID} not found. Plz check card CallID & Preload Prefabs.");
            return;
        }
        KSQuorvexAI? first = null;
        for (var i = 0; i < count; i++)
        {
            var unit = Place(def, ref cell, count, i, playerID.Side);
            unit.Initial(playerID, level, maxLevel, unit.Position, deployTime);
            spawned?.Invoke(unit);
            first ??= unit;
        }
        ShowDeployBar(first, cell);
    }

    /// <summary>Makes a unit of a group and gives it its place, but does not set it up yet.</summary>
    /// <param name="cell">The middle of the group. Where that cannot be, it moves aside for all who follow.</param>
    internal KSQuorvexAI Place(UnitDef def, ref Byte2 cell, int count, int index, int side)
    {
        var grid = sim.Grid;
        if (!grid.PlacedOnGrid(def, cell, side, out var taken) || taken is null) cell = grid.Snap(def, cell, side);
        else sim.View.BlockAdded(taken.Value.Min, taken.Value.Max);
        var position = KSAIFormation.GetPosition(grid.GridToFPoint(cell), count, index, side);
        return new(sim, def)
        {
            Cells = taken,
            Position = KSBattleGrid.GetGridOffsetFPos(def, grid.KeepDry(def, position, side), side),
        };
    }

    internal void ShowDeployBar(KSQuorvexAI? first, Byte2 cell)
    {
        if (first is { Companions.isPassenger: false } && first.DeployTime > 0)
            sim.View.DeployBar(first, KSBattleGrid.GetGridOffsetFPos(first.Def, sim.Grid.GridToFPoint(cell), first.Side));
    }

    internal void GetNearlestPath(FVector3 start, FVector3 goal, FInt32 radius, List<FVector3> path) =>
        m_PathFinding.FindPath(start, goal, radius, path);

    internal void AddProjectile(KSProjectile projectile)
    {
        mProjectilePool.Add(projectile);
        sim.View.ProjectileAdded(projectile);
    }

    internal void DoGameTurn()
    {
        for (var i = 0; i < mProjectilePool.Count;)
        {
            var projectile = mProjectilePool[i];
            if (projectile.Expired)
            {
                mProjectilePool.RemoveAt(i);
                sim.View.ProjectileRemoved(projectile);
                continue;
            }
            try { projectile.Do(); }
            catch (Exception error) when (sim.Survives(error, projectile.Def)) { projectile.Expired = true; }
            i++;
        }
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        for (var seat = 0; seat < sim.Data.PlayerCount; seat++)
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

    private void CreateCores(QXBattleData.Player player)
    {
        var seat = player.PlayerID;
        var isPair = AllyOf(player)?.Race == player.Race;
        var isDevil = player.Race == KSGlobalEnum.RACE_TYPE.DEVIL;

        // Allies of one race share a layout: devils by its cells, the others leave it to the first of them.
        if (isPair && !isDevil && seat.IndexOfSide == 1) return;
        if (LayoutOf(player) is not { } layout)
        {
            sim.LogError($"[CreateCoreUnit] {seat} has no core layout.");
            return;
        }
        var cells = new List<Byte2>();
        foreach (var (cardID, cell) in layout.Cores)
            if (cardID != 0)
                cells.Add(cell);
        if (!isPair || !isDevil)
        {
            if (!sim.Data.IsTraining) sim.Data.Shuffle(cells);
        }
        else if (seat.IndexOfSide == 1 && cells.Count > 1)
        {
            cells.RemoveAt(0);
        }

        var placed = 0;
        foreach (var card in player.CoreCard)
        {
            if (card is null || placed == cells.Count) continue;
            var cell = seat.Side == 1 ? Mirrored(cells[placed]) : cells[placed];
            Create(card, cell, seat, player.Level);
            if (isDevil) DevilStartPos[seat.Index] = cell;
            else if (player.Race == KSGlobalEnum.RACE_TYPE.FUSION)
                (placed == 0 ? FusionLeftTowerPos : FusionRightTowerPos)[seat.Index] = cell;
            placed++;
        }
    }

    private QXBattleData.Player? AllyOf(QXBattleData.Player player) =>
        sim.Data.Is2v2 ? sim.Data.Players[player.PlayerID.Partner.Index] : null;

    private CoreLayoutDef? LayoutOf(QXBattleData.Player player) =>
        player.RaceData is { } race ? sim.Content.CoreLayout(race.LocationID(AllyOf(player)?.Race)) : null;

    private void Create(QXBattleData.Card card, Byte2 cell, QXBattlePlayerID playerID, int level)
    {
        if (sim.Content.Unit(card.Def.CallID) is null)
        {
            sim.LogError(
                $"[UnitCreate] Card[{card.CardID}] Model[{card.Def.CallID}] not found. Plz check card CallID & Preload Prefabs.");
            return;
        }
        UnitSummon(playerID, card.Def.CallID, level, card.Def.MaxLV, cell, 1, card.Def.DeployTime);
    }

    /// <summary>The same cell from the other side. The middle column keeps its place, though the field has an even width.</summary>
    private Byte2 Mirrored(Byte2 cell)
    {
        var (width, height) = (sim.Grid.Width, sim.Grid.Height);
        return new((byte)(cell.x == width / 2 ? cell.x : width - 1 - cell.x), (byte)(height - 1 - cell.y));
    }
}
