namespace Quorvex.Battle;

/// <summary>Pushes units out of each other, out of the river and back onto the field.</summary>
internal sealed class UnitCollisions(BattleSim sim)
{
    /// <param name="byWeight">The units of one layer, from weight 0, whose units never collide.</param>
    public void Resolve(UnitList[] byWeight, bool withRiver)
    {
        for (var weight = 1; weight < byWeight.Length; weight++)
            if (byWeight[weight].Count > 0)
                throw new NotImplementedException($"D field {sim} {withRiver}");
    }
}
