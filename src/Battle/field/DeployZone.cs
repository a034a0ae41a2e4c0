namespace Quorvex.Battle;

/// <summary>The cells closed to the deploys of one seat. Each player has his own, so looking at it changes nothing for others.</summary>
public sealed class DeployZone
{
    private readonly BattleSim sim;
    private readonly QXBattlePlayerID seat;
    private readonly bool[] closed;

    public DeployZone(BattleSim sim, QXBattlePlayerID seat)
    {
        this.sim = sim;
        this.seat = seat;
        closed = new bool[sim.Grid.Width * sim.Grid.Height];
    }

    public ZoneShape Shape { get; private set; }

    public bool IsClosed(int x, int y) => closed[y * sim.Grid.Width + x];

    /// <summary>Closes what a rule closes to the seat's cards now.</summary>
    public void Follow(KSGlobalEnum.CARD_DEPLOY_RULE rule)
    {
        var shape = ShapeOf(rule);
        if (shape == Shape) return;
        Shape = shape;
        DependDefenceArea();
        if (shape.Rule == KSGlobalEnum.CARD_DEPLOY_RULE.NORMAL) AppendDefenceArea(shape.Size);
        else if (shape.Rule == KSGlobalEnum.CARD_DEPLOY_RULE.DEVIL_ARMY) UpdateDefenceArea(shape.Middle, shape.Size);
    }

    /// <summary>Closes an area of the stage: 0, 1 or 2 by the goals scored. There is no other.</summary>
    public void AppendDefenceArea(int area)
    {
        var areas = sim.Content.Stage.ClosedAreas;
        if (area < 0 || area >= areas.Count) return;
        for (var i = 0; i < areas[area].Count; i++)
        {
            var (min, max) = areas[area][i];
            for (int row = min.y; row <= max.y; row++)
                for (int column = min.x; column <= max.x; column++)
                    if (Mirrored(column, row) is var (x, y) && sim.Grid.Contains(x, y))
                        Close(x, y, true);
        }
    }

    /// <summary>Closes all but the cells around one, which stays closed itself. Radius 0 or less closes everything.</summary>
    public void UpdateDefenceArea(Byte2 cell, int radius)
    {
        for (var y = 0; y < sim.Grid.Height; y++)
            for (var x = 0; x < sim.Grid.Width; x++)
                Close(x, y, Math.Abs(x - cell.x) + Math.Abs(y - cell.y) is var steps && (steps == 0 || steps > radius));
    }

    /// <summary>Opens everything.</summary>
    public void DependDefenceArea() => closed.AsSpan().Clear();

    /// <summary>Whether a point lies outside an area of the stage.</summary>
    public bool CheckPointInDefenceArea(int area, float x, float z)
    {
        var cell = sim.Grid.PointToGrid(x, z);
        return area >= 0 && area < sim.Content.Stage.ClosedAreas.Count && !IsInArea(area, cell.x, cell.y);
    }

    private void Close(int x, int y, bool closed) => this.closed[y * sim.Grid.Width + x] = closed;

    /// <summary>The stage lists its areas as side 1 sees them.</summary>
    private (int X, int Y) Mirrored(int x, int y) => seat.Side == 1 ? (x, y) : (sim.Grid.Width - 1 - x, sim.Grid.Height - 1 - y);

    private bool IsInArea(int area, int x, int y)
    {
        var areas = sim.Content.Stage.ClosedAreas;
        if (area < 0 || area >= areas.Count) return false;
        (x, y) = Mirrored(x, y);
        for (var i = 0; i < areas[area].Count; i++)
            if (areas[area][i].Contains(x, y))
                return true;
        return false;
    }

    private ZoneShape ShapeOf(KSGlobalEnum.CARD_DEPLOY_RULE rule)
    {
        switch (rule)
        {
            case KSGlobalEnum.CARD_DEPLOY_RULE.NORMAL:
                return new(rule, sim.Data.Goals[seat.Side]);
            case KSGlobalEnum.CARD_DEPLOY_RULE.DEVIL_ARMY:
                var cores = sim.Units.AIUnitTypeMap(seat.Side, KSGlobalEnum.UNIT_TYPE.CORE);
                for (var i = 0; i < cores.Count; i++)
                    if (cores[i].PlayerID == seat)
                        return new(
                            rule, (int)MathF.Round((float)sim.Content.Config.DevilGuardsDeployRadius),
                            sim.Grid.FPointToGrid(cores[i].Position));
                return new(rule, -1);
            default:
                return default;
        }
    }
}
