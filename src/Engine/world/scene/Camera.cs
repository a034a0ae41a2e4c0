using System.Numerics;

namespace Quorvex;

/// <summary>Looks along its node's forward axis; what it sees is drawn behind the canvases.</summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> Shown = [];

    private (Matrix4x4 Place, float FieldOfView, float Slant, Vector2 Window) seen;
    private WorldView? view;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView { get; set; } = 32;

    /// <summary>
    /// Height leads away from the viewer by this share: the ground stays where it is, but what stands on it is seen more from
    /// the front.
    /// </summary>
    public float Slant { get; set; }

    /// <summary>A bit for each layer that it shows.</summary>
    public int Layers { get; set; } = -1;

    /// <summary>The one that was switched on first.</summary>
    public static Camera? Main => Shown.Count > 0 ? Shown[0] : null;

    internal static List<Camera> All => Shown;

    /// <summary>The same object as long as nothing moves.</summary>
    public WorldView View
    {
        get
        {
            var place = Node.ToWorld;
            var now = (place, FieldOfView, Slant, Canvas.Window);
            if (view is not null && seen == now)
                return view;
            seen = now;
            var away = new Vector3(place.M31, 0, place.M33);
            away = away.LengthSquared() > 1e-6f ? Vector3.Normalize(away) * Slant : Vector3.Zero;
            return view = WorldView.From(place, FieldOfView, (int)Canvas.Window.X, (int)Canvas.Window.Y,
                Matrix4x4.Identity with { M21 = away.X, M23 = away.Z });
        }
    }

    /// <summary>The window pixel of a point, counted from the bottom left. False for a point behind the camera.</summary>
    public bool ToScreen(Vector3 world, out Vector2 point)
    {
        var isBefore = View.ToScreen(world, out point);
        point.Y = Canvas.Window.Y - point.Y;
        return isBefore;
    }

    /// <summary>All that lies under a window pixel, counted from the bottom left.</summary>
    public Ray Ray(Vector2 point) => View.ToRay(new Vector2(point.X, Canvas.Window.Y - point.Y));

    internal bool Shows(Node node) => (1 << node.Layer & Layers) != 0;

    protected override void OnActivated() => Shown.Add(this);

    protected override void OnDeactivated() => Shown.Remove(this);
}
