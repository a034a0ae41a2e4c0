namespace Quorvex.Battle;

public sealed partial class KSQuorvexAI
{
    /// <summary>How near a path point counts as reached, squared. It grows in steps while the unit is blocked.</summary>
    private static readonly FInt32[] ReachRangeSqu =
        Array.ConvertAll([0.125f, 0.1875f, 0.25f, 0.3125f, 0.375f, 0.4375f, 0.5f, 0.5625f, 0.6125f], range => new FInt32((float)(range * range)));

    private readonly List<FVector3> m_WalkPathNode = new(32);
    private FVector3 m_WalkPathEndPos { get; set; }
    private FVector3 m_ShouldMoveDir { get; set; }
    private FVector3 m_LastPosition { get; set; }
    private FInt32 m_WalkPathTime { get; set; }

    /// <summary>-1 before the first step to a path point; from 0 it counts how much the unit was blocked.</summary>
    private int m_ReachRangeIndex { get; set; } = -1;

    public FVector3 Position { get; internal set; }

    /// <summary>Time spent walking, for skills that need a run-up.</summary>
    public FInt32 m_MoveTime { get; internal set; }

    /// <summary>A push as velocity and duration.</summary>
    public FVector3 m_PushBackDir { get; internal set; }
    public FInt32 m_PushBackTime { get; internal set; }

    public FVector3 PathEndPos => m_WalkPathEndPos;

    /// <summary>Asks for a way, in every frame of a walk. It is looked up anew only now and then, or for another end.</summary>
    internal void PathFind(FVector3 start, FVector3 end)
    {
        m_WalkPathTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        if (m_WalkPathNode.Count > 0 && end == m_WalkPathEndPos && m_WalkPathTime < Sim.Content.Config.RebuildPathTime) return;
        m_WalkPathTime = FInt32.Zero;
        if (end != m_WalkPathEndPos)
        {
            m_ReachRangeIndex = -1;
            m_WalkPathEndPos = end;
        }
        Sim.Scene.GetNearlestPath(start, end, MaxColliderEdge, m_WalkPathNode);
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
        var direction = m_WalkPathNode[0] - Position;
        if (IsCloseOrCanntForward(direction))
        {
            ForwardNextPath();
            return m_WalkPathNode.Count > 0;
        }
        var step = direction.Normalized * (GetFinalMoveSpeed(Def.Speed) * KSGlobalDefine.GAME_FRAME_FIXED_SECONDS);
        m_LastPosition = Position;
        m_ShouldMoveDir = step;
        if (m_ReachRangeIndex < 0) m_ReachRangeIndex = 0;
        Sim.View.Faced(this, step);
        Position += step;
        return true;
    }

    /// <summary>The path point is reached, or given up as others keep the unit from it.</summary>
    internal bool IsCloseOrCanntForward(FVector3 direction)
    {
        if (direction.MagnitudeSqu <= ReachRangeSqu[Math.Clamp(m_ReachRangeIndex / 2, 0, ReachRangeSqu.Length - 1)]) return true;
        if (m_ReachRangeIndex < 0) return false;
        var moved = Position - m_LastPosition;
        if (moved == m_ShouldMoveDir) return false;
        if ((m_ShouldMoveDir - moved).MagnitudeSqu < Sim.Content.Config.CanntMoveDistanceSqr) return false;
        m_ReachRangeIndex += moved == FVector3.Zero ? 2 : 1;
        return m_ReachRangeIndex > Sim.Content.Config.MaxReachRangeTurn;
    }

    internal void ForwardNextPath()
    {
        m_WalkPathNode.RemoveAt(0);
        m_ReachRangeIndex = -1;
    }

    /// <summary>The end of the path, or the unit's position without one.</summary>
    public FVector3 GetLastPathPos() => m_WalkPathNode.Count > 0 ? m_WalkPathNode[^1] : Position;

    /// <summary>Sends the unit to a point: at once, or when it is no longer frozen or pushed.</summary>
    internal void ForceMove(FVector3 position)
    {
        PathFind(Position, position);
        m_StandardStateID = m_ForceMoveStateID;
        if (HasBuffWithType(KSQXBuff.BUFF_EFFECT.FROZEN) || IsPushed) return;
        ChangeState(m_ForceMoveStateID);
        m_StandardStateID = SearchMoveStateID;
    }

    internal void ForceMove(Byte2 cell) => ForceMove(Sim.Grid.GridToFPoint(cell));

    /// <summary>Puts the unit down at a point, or beside the river if it cannot fly: it would never get out of there.</summary>
    internal void PutDown(FVector3 position)
    {
        var cell = Sim.Grid.FPointToGrid(position);
        if (Def.FlyUnit != KSGlobalEnum.UNIT_MOVE_TYPE.FLY && Sim.Grid.CheckGrid(cell.y, cell.x, KSBattleGrid.GRID_MASK_BLOCK))
            position = Sim.Grid.GridToFPoint(Sim.Grid.Snap(cell, Side, KSBattleGrid.GRID_MASK_BLOCK, 1, 1));
        Position = position;
    }

    private bool IsPushed
    {
        get
        {
            if (CurrentState is not { } state) return false;
            for (var i = 0; i < state.LoopLogic.Count; i++)
                if (state.LoopLogic[i] is KSPushBackLogic)
                    return true;
            return false;
        }
    }

    private void VisitMovement<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(Position), Position);
        v.Value(nameof(m_MoveTime), m_MoveTime);
        v.Value(nameof(m_PushBackDir), m_PushBackDir);
        v.Value(nameof(m_PushBackTime), m_PushBackTime);
        v.Values(nameof(m_WalkPathNode), m_WalkPathNode);
        v.Value(nameof(m_WalkPathEndPos), m_WalkPathEndPos);
        v.Value(nameof(m_WalkPathTime), m_WalkPathTime);
        v.Value(nameof(m_ShouldMoveDir), m_ShouldMoveDir);
        v.Value(nameof(m_LastPosition), m_LastPosition);
        v.Value(nameof(m_ReachRangeIndex), m_ReachRangeIndex);
    }
}
