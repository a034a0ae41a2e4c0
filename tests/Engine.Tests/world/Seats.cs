/*
 * Gives the camera of either side; the second is the first turned half round the vertical axis, as
 * Opposite turns (3, 1, -4) into (-3, 1, 4).
 */
using System.Numerics;
using Quorvex;

namespace Engine.Tests;

/// <summary>Where the two players of a battle look from.</summary>
internal static class Seats
{
    public const int Width = 720, Height = 1280;

    public static WorldView Of(int side) => side == 0
        ? WorldView.LookAt(new(0, 51.8f, -41.6f), new(0, 0, -4), 32, Width, Height, .42f)
        : WorldView.LookAt(new(0, 51.8f, 41.6f), new(0, 0, 4), 32, Width, Height, -.42f);

    public static Vector3 Opposite(Vector3 place) => new(-place.X, place.Y, -place.Z);
}
