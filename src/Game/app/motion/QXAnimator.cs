namespace Quorvex.Game;

/// <summary>
/// Routines that bring a property to a target over some frames. They do not ask whether what they move still exists: run
/// them in a task of that object.
/// </summary>
public static class QXAnimator
{
    private const float Near = 0.99f;

    public static IEnumerator TweenAlpha(Group group, float targetAlpha, double smoothTime) =>
        Approach(smoothTime, () => group.Alpha, (start, t) => group.Alpha = t < 1 ? float.Lerp(start, targetAlpha, t) : targetAlpha);

    public static IEnumerator TweenColor(Graphic graphic, Color targetColor, double smoothTime) =>
        Approach(smoothTime, () => graphic.Color, (start, t) => graphic.Color = t < 1 ? Color.Lerp(start, targetColor, t) : targetColor);

    public static IEnumerator TweenNumber(float from, float to, double smoothTime, Action<float>? action) =>
        Approach(smoothTime, () => from, (start, t) => action?.Invoke(t < 1 ? float.Lerp(start, to, t) : to));

    public static IEnumerator TweenPosition(Node rect, Vector3 position, double smoothTime) =>
        Approach(smoothTime, () => rect.WorldPosition, (start, t) => rect.WorldPosition = t < 1 ? Vector3.Lerp(start, position, t) : position);

    public static IEnumerator TweenScale(Node rect, Vector3 scale, double smoothTime) =>
        Approach(smoothTime, () => rect.LocalScale, (start, t) => rect.LocalScale = t < 1 ? Vector3.Lerp(start, scale, t) : scale);

    /// <summary>Moves a rectangle beside its anchors and turns it.</summary>
    /// <param name="rotation">In degrees.</param>
    public static IEnumerator TransformLocalTo(UiNode t, Vector2 position, Vector3 rotation, double smoothTime)
    {
        var radians = rotation * (MathF.PI / 180);
        var target = Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
        return Approach(smoothTime, () => (t.Position, t.LocalRotation), (start, part) =>
        {
            var to = new Vector3(position, start.Position.Z);
            t.Position = part < 1 ? Vector3.Lerp(start.Position, to, part) : to;
            t.LocalRotation = part < 1 ? Quaternion.Slerp(start.LocalRotation, target, part) : target;
        });
    }

    /// <summary>In real time: the view turns also while the game stands still.</summary>
    public static IEnumerator TransformLocalTo(Node t, Vector3 position, Quaternion rotation, double smoothTime) =>
        Approach(smoothTime, () => (t.LocalPosition, t.LocalRotation), (start, part) =>
        {
            t.LocalPosition = part < 1 ? Vector3.Lerp(start.LocalPosition, position, part) : position;
            t.LocalRotation = part < 1 ? Quaternion.Slerp(start.LocalRotation, rotation, part) : rotation;
        }, inRealTime: true);

    /// <summary>Hands out the numbers on the way, in real time and along a curve of <see cref="Ease"/>.</summary>
    public static IEnumerator TweenNumberUnscaled(float from, float to, double duration, Func<float, float> easeType, Action<float>? action)
    {
        var start = Clock.Real;
        for (double elapsed = 0; elapsed < duration; elapsed = Clock.Real - start)
        {
            action?.Invoke(from + (to - from) * easeType((float)(elapsed / duration)));
            yield return null;
        }
        action?.Invoke(to);
    }

    /// <summary>Plays a state and waits until another has taken its place or its end is reached.</summary>
    public static IEnumerator PlayUntilStateChangedOrEnd(Animator anim, string state)
    {
        anim.Play(state);
        do
            yield return null;
        while (anim.State == state && (anim.IsLooping || anim.NormalizedTime < 1));
    }

    /// <summary>Shows parts of the way from the start, ever slower; once almost there, exactly 1 in the next frame.</summary>
    private static IEnumerator Approach<T>(double smoothTime, Func<T> readStart, Action<T, float> show, bool inRealTime = false)
    {
        var start = readStart();
        float progress = 0, speed = 0;
        while (progress < Near)
        {
            progress = Motion.SmoothDamp(progress, 1, ref speed, smoothTime, inRealTime ? Clock.RealDelta : Clock.Delta);
            show(start, MathF.Min(progress, MathF.BitDecrement(1)));
            yield return null;
        }
        show(start, 1);
    }
}
