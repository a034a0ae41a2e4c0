using System.Numerics;

namespace Quorvex;

/// Whose a unit is, as the player at this screen sees it: his own are blue.
public enum Team { Blue, Red }

/// What state colours the whole figure. The colours stand in the palette.
public enum UnitLook { Plain, Phantom, Frozen, Preview }

/// All that is needed to draw a unit; kept from frame to frame and changed in place.
public sealed class UnitState
{
    public required FigureModel Figure { get; set; }
    public Team Team { get; set; }
    public UnitLook Look { get; set; }
    public Vector3 Position { get; set; }

    /// Degrees about the y axis; 0 looks along +z.
    public float Heading { get; set; }

    public required MotionClip Clip { get; set; }

    /// Time in the clip, from 0 to 1.
    public float Time { get; set; }

    /// Played on top of the clip: pop, hit, die.
    public MotionClip? Reaction { get; set; }

    /// From 0 to 1.
    public float ReactionTime { get; set; }

    /// Laid over the figure, as strongly as its alpha says.
    public Vector4 Tint { get; set; }

    /// White light on the edges, from 0 to 1: marks a unit.
    public float Rim { get; set; }

    public bool HasRing { get; set; } = true;

    /// Where it stands in the picture. The renderer sets it: it always draws the field as side 0 sees it.
    internal Vector3 Place { get; set; }
    internal float Facing { get; set; }

    internal Pose Pose { get; } = new();
}
