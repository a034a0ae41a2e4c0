namespace Quorvex.Game;

/// <summary>Works only where one of its combinations stands on the field.</summary>
public sealed class QXFusionRaceCard : QXRaceCard
{
    protected override bool HasUse => Card is not null && Hand.Hints.Pairs.HasTwoPairs(Card.Def.Record);

    protected override bool RayCast(Vector2 pixel, out Vector3 point)
    {
        var hit = FieldRay.Hit(pixel);
        point = hit?.Point ?? default;
        if (hit?.Node.Tag is not ("AttackArea" or "Building") || Card is null)
            return false;
        Hand.Hints.Pairs.Pointer = point;
        return Hand.Hints.Pairs.CheckTwoPairs(point, Card.Def.Record);
    }

    /// <summary>Says so on the field, where it looks as if it should work.</summary>
    protected override void OnDroppedBeside(PointerEvent pointer)
    {
        if (FieldRay.Hit(pointer.Position) is null)
            base.OnDroppedBeside(pointer);
        else
            OnDeployFailed();
    }
}
