using System.Numerics;

namespace Quorvex;

/// <summary>
/// From the world to a picture and back. The world is left-handed: x to the right, y up, z away from side 0.
/// Pixels count from the upper left corner.
/// </summary>
public sealed class WorldView
{
    private const float Near = 5, Far = 200;

    private WorldView? turned, resized;

    private WorldView(Vector3 eye, Matrix4x4 viewProjection, int width, int height) =>
        (Eye, ViewProjection, Width, Height) = (eye, viewProjection, width, height);

    /// <summary>From where the figures seem to be seen; only for highlights.</summary>
    public Vector3 Eye { get; }

    /// <summary>To clip space as OpenGL has it.</summary>
    public Matrix4x4 ViewProjection { get; }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Whether it looks along -z, as the player of side 1 does.</summary>
    public bool IsFromBehind => ViewProjection.M34 < 0;

    /// <summary>For effects on a canvas: a unit is a pixel, and what lies flat is seen from above at an angle.</summary>
    internal static WorldView Canvas { get; } = new(Vector3.UnitY,
        new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, .5f, 0, 0, -1, 1, 0, 1), 2, 2);

    /// <summary>
    /// Height also leads away by the slant: the ground stays where it is, but what stands on it is seen more from the front.
    /// </summary>
    public static Matrix4x4 Oblique(float slant) => Matrix4x4.Identity with { M23 = slant };

    /// <summary>The field of view is vertical, in degrees. The matrix comes before the view.</summary>
    public static WorldView From(Matrix4x4 camera, float fieldOfView, int width, int height, Matrix4x4 before)
    {
        Matrix4x4.Invert(camera, out var view);
        var projection = Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(
            float.DegreesToRadians(fieldOfView), (float)width / height, Near, Far);
        var toOpenGlDepth = Matrix4x4.Identity with { M33 = 2, M43 = -1 };
        var eye = camera.Translation;
        eye.Y /= 1 + MathF.Abs(before.M23);
        return new(eye, before * view * projection * toOpenGlDepth, width, height);
    }

    public static WorldView LookAt(Vector3 eye, Vector3 target, float fieldOfView, int width, int height, float slant = 0)
    {
        Matrix4x4.Invert(Matrix4x4.CreateLookAtLeftHanded(eye, target, Vector3.UnitY), out var camera);
        return From(camera, fieldOfView, width, height, Oblique(slant));
    }

    /// <summary>False for a point behind the viewer.</summary>
    public bool ToScreen(Vector3 point, out Vector2 pixel)
    {
        pixel = ToScreen(point);
        return Vector4.Transform(new Vector4(point, 1), ViewProjection).W > 0;
    }

    public Vector2 ToScreen(Vector3 point)
    {
        var clip = Vector4.Transform(new Vector4(point, 1), ViewProjection);
        return new((clip.X / clip.W + 1) / 2 * Width, (1 - clip.Y / clip.W) / 2 * Height);
    }

    public float PixelsPerUnit(Vector3 point) => Vector2.Distance(ToScreen(point), ToScreen(point + Vector3.UnitX));

    /// <summary>All that lies under a pixel, from near to far.</summary>
    public Ray ToRay(Vector2 pixel)
    {
        Matrix4x4.Invert(ViewProjection, out var fromClip);
        var clip = new Vector2(pixel.X / Width * 2 - 1, 1 - pixel.Y / Height * 2);
        Vector3 near = Unproject(new(clip, -1, 1), fromClip), far = Unproject(new(clip, 1, 1), fromClip);
        return new Ray(near, Vector3.Normalize(far - near));
    }

    /// <summary>The same field from the other side: the point (x, z) takes the place of (-x, -z).</summary>
    internal WorldView Turned() => turned ??=
        new(new(-Eye.X, Eye.Y, -Eye.Z), Matrix4x4.CreateScale(-1, 1, -1) * ViewProjection, Width, Height);

    /// <summary>The same picture in other pixels.</summary>
    internal WorldView Resized(int width, int height)
    {
        if ((width, height) == (Width, Height))
            return this;
        if ((resized?.Width, resized?.Height) != (width, height))
            resized = new(Eye, ViewProjection, width, height);
        return resized!;
    }

    internal WorldView Enlarged(int factor) => new(Eye, ViewProjection, Width * factor, Height * factor);

    /// <summary>The same lens at another place. Neither camera leans to a side.</summary>
    internal WorldView From(Matrix4x4 camera)
    {
        var tall = new Vector2(ViewProjection.M11, ViewProjection.M31).Length() * Width / Height;
        return From(camera, float.RadiansToDegrees(2 * MathF.Atan(1 / tall)), Width, Height, Matrix4x4.Identity);
    }

    /// <summary>From clip space (x, y, 1) to the ground (x, z, weight).</summary>
    internal Matrix4x4 ToGroundMatrix()
    {
        Matrix4x4.Invert(FromGroundMatrix(), out var toGround);
        return toGround;
    }

    /// <summary>The way back.</summary>
    internal Matrix4x4 FromGroundMatrix()
    {
        var m = ViewProjection;
        return new(m.M11, m.M12, m.M14, 0, m.M31, m.M32, m.M34, 0, m.M41, m.M42, m.M44, 0, 0, 0, 0, 1);
    }

    /// <summary>The same view, enlarged into a smaller picture, with one point of the field at the given pixel.</summary>
    internal WorldView Zoomed(Vector3 point, float zoom, int width, int height, Vector2 pixel)
    {
        var now = ToScreen(point) / new Vector2(Width, Height) * 2 - Vector2.One;
        var then = pixel / new Vector2(width, height) * 2 - Vector2.One;
        var scale = zoom * new Vector2((float)Width / width, (float)Height / height);
        var crop = Matrix4x4.CreateScale(scale.X, scale.Y, 1);
        (crop.M41, crop.M42) = (then.X - now.X * scale.X, now.Y * scale.Y - then.Y);
        return new(Eye, ViewProjection * crop, width, height);
    }

    private static Vector3 Unproject(Vector4 clip, Matrix4x4 fromClip)
    {
        var point = Vector4.Transform(clip, fromClip);
        return new Vector3(point.X, point.Y, point.Z) / point.W;
    }
}

/// <summary>A half line; the direction has length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}
