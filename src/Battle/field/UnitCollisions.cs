namespace Quorvex.Battle;

/// <summary>
/// Pushes units out of each other, out of the river and back onto the field. Later pairs see where earlier ones were moved
/// to, and single precision decides here and there, so order and roundings are part of what all clients share.
/// </summary>
internal sealed class UnitCollisions
{
    // Squares are cut off. Bodies that are 1/64 further off on one axis than their radii reach are apart whatever is cut.
    private const int Margin = 64;

    private readonly float collisionUnitPush, collisionBoundPush;
    private readonly FInt32 collisionCenterPush;
    private readonly float halfWidth, halfHeight;
    private readonly FVector3[] river;
    private readonly FInt32 riverLow, riverHigh;
    private Body[] bodies = new Body[32];

    public UnitCollisions(BattleSim sim)
    {
        var (config, stage) = (sim.Content.Config, sim.Content.Stage);
        collisionUnitPush = config.CollisionUnitPush;
        collisionCenterPush = new(config.CollisionCenterPush);
        collisionBoundPush = config.CollisionBoundPush;
        halfWidth = stage.Width * 0.5f;
        halfHeight = stage.Height * 0.5f;
        river = [.. stage.River.Select(sim.Grid.GridToFPoint)];
        foreach (var center in river)
        {
            riverLow = FInt32.Min(riverLow, center.z - FInt32.One);
            riverHigh = FInt32.Max(riverHigh, center.z + FInt32.One);
        }
    }

    /// <param name="byWeight">The units of one layer, from weight 0, whose units never collide.</param>
    public void Resolve(UnitList[] byWeight, bool withRiver)
    {
        var count = 0;
        for (var weight = byWeight.Length - 1; weight > 0; weight--)
            count += byWeight[weight].Count;
        if (count == 0) return;
        if (count > this.bodies.Length) this.bodies = new Body[count * 2];

        // Heaviest first: whoever a body can push stands behind it.
        var end = 0;
        for (var weight = byWeight.Length - 1; weight > 0; weight--)
        {
            var units = byWeight[weight];
            for (var i = 0; i < units.Count; i++)
                if (!units[i].Companions.isPassenger)
                    this.bodies[end++] = new(units[i], weight);
        }
        var bodies = this.bodies.AsSpan(0, end);
        for (var i = 0; i < bodies.Length; i++)
        {
            ref var body = ref bodies[i];
            var next = i + 1;
            for (; next < bodies.Length && bodies[next].Weight == body.Weight; next++)
                if (!IsApart(body.Position, bodies[next].Position, body.Radius + bodies[next].Radius))
                    Separate(ref body, ref bodies[next]);
            if (withRiver) LeaveRiver(ref body);
            for (; next < bodies.Length; next++)
                if (!IsApart(body.Position, bodies[next].Position, body.Radius + bodies[next].Radius))
                    PushAside(body, ref bodies[next]);
            StayOnField(ref body);
        }
        foreach (ref var body in bodies)
            body.Unit.Position = body.Position;
    }

    /// <summary>Both give way by half.</summary>
    private void Separate(ref Body a, ref Body b)
    {
        if (!Overlap(a, b, out var direction, out var overlap)) return;
        var half = overlap / 2;
        a.Position += direction * half;
        b.Position -= direction * half;
    }

    /// <summary>The lighter one gives way alone.</summary>
    private void PushAside(in Body heavy, ref Body light)
    {
        if (Overlap(heavy, light, out var direction, out var overlap)) light.Position -= direction * overlap;
    }

    /// <param name="direction">From the second to the first, and sideways, so that two who meet walk around each other.</param>
    private bool Overlap(in Body a, in Body b, out FVector3 direction, out FInt32 overlap)
    {
        (direction, overlap) = (default, default);
        var apart = a.Position - b.Position;
        var reach = a.Radius + b.Radius;
        if (apart == FVector3.Zero) apart.x = FInt32.Quarter;
        var square = apart.MagnitudeSqu;
        if (square > reach * reach) return false;
        overlap = reach - FInt32.Sqrt(square);
        var side = new FVector3(
            new FInt32((float)(-apart.z.ToFloat() * collisionUnitPush)), 0, new FInt32((float)(apart.x.ToFloat() * collisionUnitPush)));
        direction = (apart + side).Normalized;
        return true;
    }

    private void LeaveRiver(ref Body body)
    {
        if (body.Position.z - body.Radius > riverHigh || body.Position.z + body.Radius < riverLow) return;
        var reach = body.Radius + FInt32.Half;
        foreach (var center in river)
        {
            if (IsApart(body.Position, center, reach)) continue;
            var apart = body.Position - center;
            var square = apart.MagnitudeSqu;
            if (square > reach * reach) continue;
            body.Position += apart.Normalized * ((reach - FInt32.Sqrt(square)) * collisionCenterPush);
        }
    }

    private void StayOnField(ref Body body)
    {
        var (x, z) = (body.Position.x.ToFloat(), body.Position.z.ToFloat());
        var edge = body.Radius.ToFloat();
        body.Position.x += Inward(edge, (float)(x + halfWidth)) - Inward(edge, (float)(halfWidth - x));
        body.Position.z += Inward(edge, (float)(z + halfHeight)) - Inward(edge, (float)(halfHeight - z));
    }

    private FInt32 Inward(float edge, float distance) =>
        distance < edge ? new((float)((float)(edge - distance) * collisionBoundPush)) : FInt32.Zero;

    /// <summary>A cheap first look, as most bodies are too far off on one axis alone.</summary>
    private static bool IsApart(FVector3 a, FVector3 b, FInt32 reach)
    {
        var limit = (uint)(reach.RawValue + Margin);
        return (uint)(a.x.RawValue - b.x.RawValue) + limit > 2 * limit || (uint)(a.z.RawValue - b.z.RawValue) + limit > 2 * limit;
    }

    private struct Body(KSQuorvexAI unit, int weight)
    {
        public readonly KSQuorvexAI Unit = unit;
        public readonly int Weight = weight;
        public readonly FInt32 Radius = unit.MaxColliderEdge;
        public FVector3 Position = unit.Position;
    }
}
