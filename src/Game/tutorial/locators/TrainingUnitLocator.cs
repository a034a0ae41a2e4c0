/*
 * Collects the view nodes of living units that are on TargetSide and whose ID the subclass accepts
 * in Contains. The single search runs the multiple one and takes its first hit, so both follow the
 * order of AliveAIs.
 */
namespace Quorvex.Game;

/// <summary>Finds living units of one side.</summary>
public abstract class UnitLocator : TrainingObjectLocator
{
    [Slot] private TrainingUtility.Side TargetSide;

    public override Node? GetSingleObject()
    {
        var found = new List<Node>();
        GetMultipleObjects(found);
        return found.FirstOrDefault();
    }

    public override void GetMultipleObjects(List<Node> found)
    {
        // Without a battle the list stays as it was, and GetSingleObject returns null.
        if (QXBattle.Instance is not { Sim.Units.AliveAIs: var units })
            return;
        // A unit that has no view yields no node and is passed over.
        for (var i = 0; i < units.Count; i++)
            if (units[i].Side == (int)TargetSide && Contains(units[i].Def.ID) && UnitView.Of(units[i]) is { } view)
                found.Add(view.Node);
    }

    protected abstract bool Contains(int id);
}

/// <summary>Finds units of one kind.</summary>
public sealed class TrainingUnitLocator : UnitLocator
{
    [Slot] private int TargetID;

    protected override bool Contains(int id) => id == TargetID;
}

/// <summary>Finds units of several kinds.</summary>
public sealed class TrainingMultipleUnitLocator : UnitLocator
{
    [Slot] private int[] TargetID = [];

    protected override bool Contains(int id) => TargetID.Contains(id);
}
