using System.Numerics;

namespace Quorvex.Game;

/// <summary>Works only where one of its combinations stands on the field.</summary>
public sealed class QXFusionRaceCard : QXRaceCard
{
    protected override bool RayCast(Vector2 pixel, out Vector3 point)
    {
        if (!base.RayCast(pixel, out point) || Card is null)
            return false;
        Hand.Hints.Pairs.Pointer = point;
        return Hand.Hints.Pairs.CheckTwoPairs(point, Card.Def.Record);
    }
}
