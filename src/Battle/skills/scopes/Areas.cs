namespace Quorvex.Battle;

/// <summary>Where a <see cref="TargetSearch"/> looks. Structs, so that the search is compiled for each.</summary>
internal interface IArea
{
    bool Holds(KSQuorvexAI unit);
}

/// <summary>
/// A ball around a point, which the body of a unit need only touch. Each step is rounded to single precision, so that all clients
/// agree.
/// </summary>
internal readonly struct Ball(FVector3 centre, FInt32 radius) : IArea
{
    private readonly float x = centre.x.ToFloat(), y = centre.y.ToFloat(), z = centre.z.ToFloat();
    private readonly float radius = radius.ToFloat();

    public bool Holds(KSQuorvexAI unit)
    {
        var position = unit.Position;
        float dx = x - position.x.ToFloat(), dy = y - position.y.ToFloat(), dz = z - position.z.ToFloat();
        var reach = this.radius + unit.MaxColliderEdge.ToFloat();
        return (float)((float)((float)(dx * dx) + (float)(dy * dy)) + (float)(dz * dz)) <= (float)(reach * reach);
    }
}

/// <summary>A lane along the field. Its second side is the height above the ground, as it always was.</summary>
internal readonly struct Lane(FVector3 centre, FInt32 width, FInt32 height) : IArea
{
    public bool Holds(KSQuorvexAI unit)
    {
        var offset = centre - unit.Position;
        return FInt32.Abs(offset.x) <= width / 2 && FInt32.Abs(offset.y) <= height / 2;
    }
}
