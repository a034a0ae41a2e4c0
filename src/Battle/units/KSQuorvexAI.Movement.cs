namespace Quorvex.Battle;

public sealed partial class KSQuorvexAI
{
    private readonly List<FVector3> m_WalkPathNode = new(32);
    private FVector3 m_WalkPathEndPos { get; set; }
    private FVector3 m_ShouldMoveDir { get; set; }
    private FVector3 m_LastPosition { get; set; }
    private FInt32 m_WalkPathTime { get; set; }
    private int m_ReachRangeIndex { get; set; }

    public FVector3 Position { get; internal set; }

    /// <summary>Time spent walking, for skills that need a run-up.</summary>
    public FInt32 m_MoveTime { get; internal set; }

    /// <summary>A push as velocity and duration.</summary>
    public FVector3 m_PushBackDir { get; internal set; }
    public FInt32 m_PushBackTime { get; internal set; }

    public FVector3 PathEndPos => m_WalkPathEndPos;

    internal void PathFind(FVector3 start, FVector3 end) => throw new NotImplementedException("E units");

    /// <summary>A frame along the path; false once nothing is left of it.</summary>
    internal bool PathMove() => throw new NotImplementedException("E units");
    internal bool IsCloseOrCanntForward(FVector3 direction) => throw new NotImplementedException("E units");
    internal void ForwardNextPath() => throw new NotImplementedException("E units");

    /// <summary>The end of the path, or the unit's position without one.</summary>
    public FVector3 GetLastPathPos() => m_WalkPathNode.Count > 0 ? m_WalkPathNode[^1] : Position;

    /// <summary>Sends the unit to a point, as soon as its state lets it go.</summary>
    internal void ForceMove(FVector3 position) => throw new NotImplementedException("E units");
    internal void ForceMove(Byte2 cell) => ForceMove(Sim.Grid.GridToFPoint(cell));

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
