namespace Quorvex.Battle;

/// <summary>The way that a unit walks, and how it fares on it.</summary>
public sealed class UnitWalk
{
    /// <summary>How near a path point counts as reached, squared. It grows in steps while the unit is blocked.</summary>
    private static readonly FInt32[] ReachRangeSqu =
        Array.ConvertAll([0.125f, 0.1875f, 0.25f, 0.3125f, 0.375f, 0.4375f, 0.5f, 0.5625f, 0.6125f], range => new FInt32((float)(range * range)));

    private readonly KSQuorvexAI unit;
    private readonly List<FVector3> m_WalkPathNode = new(32);
    private FVector3 m_ShouldMoveDir, m_LastPosition;
    private FInt32 m_WalkPathTime;

    /// <summary>-1 before the first step to a path point; from 0 it counts how much the unit was blocked.</summary>
    private int m_ReachRangeIndex = -1;

    internal UnitWalk(KSQuorvexAI unit) => this.unit = unit;

    /// <summary>Where it was sent last.</summary>
    public FVector3 PathEndPos { get; private set; }

    /// <summary>The end of the path, or the unit's position without one.</summary>
    public FVector3 GetLastPathPos() => m_WalkPathNode.Count > 0 ? m_WalkPathNode[^1] : unit.Position;

    /// <summary>Asks for a way, in every frame of a walk. It is looked up anew only now and then, or for another end.</summary>
    internal void PathFind(FVector3 start, FVector3 end)
    {
        m_WalkPathTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        if (m_WalkPathNode.Count > 0 && end == PathEndPos && m_WalkPathTime < Config.RebuildPathTime) return;
        m_WalkPathTime = FInt32.Zero;
        if (end != PathEndPos)
        {
            m_ReachRangeIndex = -1;
            PathEndPos = end;
        }
        unit.Sim.Scene.GetNearlestPath(start, end, unit.MaxColliderEdge, m_WalkPathNode);
        if (m_WalkPathNode.Count == 0 && start != end) m_WalkPathNode.Add(end);
    }

    /// <summary>A frame along the path; false once nothing is left of it.</summary>
    internal bool PathMove()
    {
        if (m_WalkPathNode.Count == 0)
        {
            m_ReachRangeIndex = -1;
            return false;
        }
        var direction = m_WalkPathNode[0] - unit.Position;
        if (IsCloseOrCanntForward(direction))
        {
            m_WalkPathNode.RemoveAt(0);
            m_ReachRangeIndex = -1;
            return m_WalkPathNode.Count > 0;
        }
        var step = direction.Normalized * (unit.Buffs.GetFinalMoveSpeed(unit.Def.Speed) * KSGlobalDefine.GAME_FRAME_FIXED_SECONDS);
        m_LastPosition = unit.Position;
        m_ShouldMoveDir = step;
        if (m_ReachRangeIndex < 0) m_ReachRangeIndex = 0;
        unit.Sim.View.Faced(unit, step);
        unit.Position += step;
        return true;
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Values(nameof(m_WalkPathNode), m_WalkPathNode);
        v.Value(nameof(PathEndPos), PathEndPos);
        v.Value(nameof(m_WalkPathTime), m_WalkPathTime);
        v.Value(nameof(m_ShouldMoveDir), m_ShouldMoveDir);
        v.Value(nameof(m_LastPosition), m_LastPosition);
        v.Value(nameof(m_ReachRangeIndex), m_ReachRangeIndex);
    }

    private BattleConfig Config => unit.Sim.Content.Config;

    /// <summary>The path point is reached, or given up as others keep the unit from it.</summary>
    private bool IsCloseOrCanntForward(FVector3 direction)
    {
        if (direction.MagnitudeSqu <= ReachRangeSqu[Math.Clamp(m_ReachRangeIndex / 2, 0, ReachRangeSqu.Length - 1)]) return true;
        if (m_ReachRangeIndex < 0) return false;
        var moved = unit.Position - m_LastPosition;
        if (moved == m_ShouldMoveDir) return false;
        if ((m_ShouldMoveDir - moved).MagnitudeSqu < Config.CanntMoveDistanceSqr) return false;
        m_ReachRangeIndex += moved == FVector3.Zero ? 2 : 1;
        return m_ReachRangeIndex > Config.MaxReachRangeTurn;
    }
}
