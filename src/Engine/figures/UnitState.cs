using System.Numerics;

namespace Quorvex;

/// <summary>Whose a unit is, as the player at this screen sees it: his own are blue.</summary>
public enum Team { Blue, Red }

/// <summary>What state colours the whole figure. The colours stand in the palette.</summary>
public enum UnitLook { Plain, Phantom, Frozen, Preview }

/// <summary>All that is needed to draw a unit; kept from frame to frame and changed in place.</summary>
public sealed class UnitState
{
    public required FigureModel Figure { get; set; }
    public Team Team { get; set; }
    public UnitLook Look { get; set; }
    public Vector3 Position { get; set; }

    /// <summary>Degrees about the y axis; 0 looks along +z.</summary>
    public float Heading { get; set; }

    /// <summary>Times its usual size.</summary>
    public float Size { get; set; } = 1;

    public required MotionClip Clip { get; set; }

    /// <summary>Time in the clip, from 0 to 1.</summary>
    public float Time { get; set; }

    /// <summary>Played on top of the clip: pop, hit, die.</summary>
    public MotionClip? Reaction { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float ReactionTime { get; set; }

    /// <summary>Laid over the figure, as strongly as its alpha says.</summary>
    public Vector4 Tint { get; set; }

    /// <summary>White light on the edges, from 0 to 1: marks a unit.</summary>
    public float Rim { get; set; }

    public bool HasRing { get; set; } = true;

    /// <summary>Where it stands in the picture. The renderer sets it: it always draws the field as side 0 sees it.</summary>
    internal Vector3 Place { get; set; }
    internal float Facing { get; set; }

    internal Pose Pose { get; } = new();
}
