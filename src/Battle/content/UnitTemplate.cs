namespace Quorvex.Battle;

/// <summary>What a unit is beside its record: its body, its clips and its behaviour. Shared, so never changed.</summary>
public sealed class UnitTemplate
{
    public required FInt32 Radius { get; init; }

    /// <summary>When, after an attack began, its hit falls.</summary>
    public FInt32 HitTime { get; init; }

    /// <summary>The cells that a building covers; none for everybody else.</summary>
    public KSGridComponent? Grid { get; init; }

    /// <summary>Seats for passengers.</summary>
    public int MountPoints { get; init; }

    /// <summary>Where summoned units appear, off the unit's position, as side 0 sees it.</summary>
    public FVector3 SummonPoint { get; init; }

    public required IReadOnlyList<StateDef> States { get; init; }
}

/// <summary>A state of a template: its logics in order, to be copied for each unit, and the length of its clip.</summary>
public sealed record StateDef(string ID, IReadOnlyList<KSBehavior> Logics, FInt32 ClipLength);

/// <summary>The footprint of a building. An even side reaches one cell further in front, so the model stands half a cell off.</summary>
public sealed record KSGridComponent(int Width, int Height)
{
    public FVector3 Offset { get; } = new(Width % 2 == 0 ? FInt32.Half : 0, 0, Height % 2 == 0 ? FInt32.Half : 0);
}
