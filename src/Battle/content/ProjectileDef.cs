namespace Quorvex.Battle;

/// <summary>How a projectile flies, as its template says.</summary>
public enum ProjectileKind { Straight, Direction, Boomerang }

public sealed class ProjectileDef(AutoGen.Projectile record, ProjectileKind kind)
{
    /// <summary>For the view; rules read the fields below.</summary>
    public AutoGen.Projectile Record { get; } = record;
    public ProjectileKind Kind { get; } = kind;

    public int ID { get; } = record.SerialNumber;
    public FInt32 Speed { get; } = new(record.Speed);
    public KSProjectile.PROJECTILE_PRESENT ShowType { get; } = (KSProjectile.PROJECTILE_PRESENT)record.ShowType;

    /// <summary>How far it flies, and how near it must pass, if it hits whoever is on its way.</summary>
    public FInt32 Para1 { get; } = new(record.Para1);
    public FInt32 HitRadius { get; } = new(record.Para2 * 0.5);

    public override string ToString() => Record.ID.ToString();
}
