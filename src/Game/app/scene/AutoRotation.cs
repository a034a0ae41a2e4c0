/*
 * Turns its node a step per frame while playing.
 */
namespace Quorvex.Game;

/// <summary>Lets an object spin.</summary>
public sealed class AutoRotation : FixedAnimation
{
    [Slot] private Vector3 anglesPerSecond;

    /// <summary>
    /// Scaling by Delta keeps the speed independent of frame rate.
    /// </summary>
    protected override void Move() => Node.LocalEulerAngles += anglesPerSecond * (float)Clock.Delta;
}
