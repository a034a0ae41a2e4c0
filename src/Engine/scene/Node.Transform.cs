using System.Numerics;

namespace Quorvex;

/// <summary>Where a node stands. The world is left-handed: x to the right, y up, z away.</summary>
public partial class Node
{
    private const float Degree = MathF.PI / 180;
    private Quaternion turned = Quaternion.Identity;
    private Vector3 degrees;

    public virtual Vector3 LocalPosition { get; set; }
    public Quaternion LocalRotation { get; set; } = Quaternion.Identity;
    public Vector3 LocalScale { get; set; } = Vector3.One;

    /// <summary>Degrees about x, y and z, 0 to 360; a turn about z comes first, then x, then y.</summary>
    public Vector3 LocalEulerAngles
    {
        // Many angles mean the same turn. Those that were set are given back, so that one of them can change alone.
        get => LocalRotation == turned ? degrees : Angles(LocalRotation);
        set
        {
            LocalRotation = turned = Turn(value);
            degrees = value - 360 * Vector3.Truncate(value / 360);
            degrees += new Vector3(degrees.X < 0 ? 360 : 0, degrees.Y < 0 ? 360 : 0, degrees.Z < 0 ? 360 : 0);
        }
    }

    public Vector3 WorldPosition
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Vector3.Transform(value, Parent.FromWorld);
    }

    public Quaternion WorldRotation
    {
        get => Parent is null ? LocalRotation : Parent.WorldRotation * LocalRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.WorldRotation) * value;
    }

    public Vector3 WorldEulerAngles
    {
        get => Angles(WorldRotation);
        set => WorldRotation = Turn(value);
    }

    /// <summary>The product of all scales above and its own; exact while nothing between is turned.</summary>
    public Vector3 WorldScale => Parent is null ? LocalScale : Parent.WorldScale * LocalScale;

    public Vector3 Forward { get => Axis(Vector3.UnitZ); set => Point(Vector3.UnitZ, value); }
    public Vector3 Right { get => Axis(Vector3.UnitX); set => Point(Vector3.UnitX, value); }
    public Vector3 Up { get => Axis(Vector3.UnitY); set => Point(Vector3.UnitY, value); }

    /// <summary>From this node's space to the world's.</summary>
    public virtual Matrix4x4 ToWorld => Parent is null ? ToParent : ToParent * Parent.ToWorld;

    public Matrix4x4 FromWorld => Matrix4x4.Invert(ToWorld, out var inverse) ? inverse : Matrix4x4.Identity;

    /// <summary>Turns the node's forward axis to a point of the world, its head up.</summary>
    public void LookAt(Vector3 point)
    {
        var forward = point - WorldPosition;
        if (forward.LengthSquared() > 1e-12f)
            WorldRotation = Facing(Vector3.Normalize(forward));
    }

    /// <summary>Takes the place, turn and scale that an object had in the world.</summary>
    protected virtual void PlaceInWorld(in Matrix4x4 world)
    {
        if (!Matrix4x4.Decompose(Parent is null ? world : world * Parent.FromWorld, out var scale, out var rotation, out var position))
            return;
        (LocalPosition, LocalRotation, LocalScale) = (position, rotation, scale);
    }

    private Matrix4x4 ToParent
    {
        get
        {
            var matrix = Matrix4x4.CreateScale(LocalScale);
            if (!LocalRotation.IsIdentity)
                matrix *= Matrix4x4.CreateFromQuaternion(LocalRotation);
            matrix.Translation = LocalPosition;
            return matrix;
        }
    }

    private Vector3 Axis(Vector3 own) => Vector3.Transform(own, WorldRotation);

    private void Point(Vector3 own, Vector3 direction)
    {
        if (direction.LengthSquared() <= 1e-12f)
            return;
        direction = Vector3.Normalize(direction);
        if (own == Vector3.UnitZ)
        {
            WorldRotation = Facing(direction);
            return;
        }
        var from = Axis(own);
        var cosine = Vector3.Dot(from, direction);
        var across = cosine < -0.9999f ? Vector3.Cross(from, MathF.Abs(from.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX) : Vector3.Cross(from, direction);
        WorldRotation = Quaternion.Normalize(new Quaternion(across, cosine < -0.9999f ? 0 : 1 + cosine)) * WorldRotation;
    }

    private static Quaternion Facing(Vector3 forward) => Quaternion.CreateFromYawPitchRoll(
        MathF.Atan2(forward.X, forward.Z), -MathF.Asin(Math.Clamp(forward.Y, -1, 1)), 0);

    private static Quaternion Turn(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Degree, degrees.X * Degree, degrees.Z * Degree);

    private static Vector3 Angles(Quaternion q)
    {
        var pitch = MathF.Asin(Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1));
        var yaw = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
        var roll = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        var degrees = new Vector3(pitch, yaw, roll) / Degree;
        return new(Positive(degrees.X), Positive(degrees.Y), Positive(degrees.Z));

        static float Positive(float angle) => angle < -1e-4f ? angle + 360 : MathF.Max(0, angle);
    }
}
