namespace Quorvex;

/// <summary>Where content stands in a room that is larger than it.</summary>
public enum Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

internal static class AlignParts
{
    /// <summary>0 is left, 1 right.</summary>
    public static float Across(this Align align) => (int)align % 3 * 0.5f;

    /// <summary>0 is the top, 1 the foot.</summary>
    public static float Down(this Align align) => (int)align / 3 * 0.5f;
}
