using System.Numerics;
using Quorvex;

namespace Engine.Tests;

public sealed class WorldViewTests
{
    /// <summary>A point of the ground under every part of the picture comes back through pixel and ray, from both seats.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Pixels_lead_back_to_their_place_on_the_ground(int side)
    {
        var seat = Seats.Of(side);
        for (float x = -9; x <= 9; x += 4.5f)
            for (float z = -15; z <= 15; z += 5)
            {
                var place = new Vector3(x, 0, z);
                Assert.True(seat.ToScreen(place, out var pixel));
                var ray = seat.ToRay(pixel);
                var found = ray.At(-ray.Origin.Y / ray.Direction.Y);
                Assert.True(Vector3.Distance(place, found) < .01f, $"{place} became {found}");
            }
    }

    [Fact]
    public void Each_player_sees_his_own_half_below_and_height_upwards()
    {
        foreach (var side in (int[])[0, 1])
        {
            float own = side == 0 ? -10 : 10;
            var seat = Seats.Of(side);
            Vector2 near = seat.ToScreen(new Vector3(own / 10 * 8, 0, own)), far = seat.ToScreen(new Vector3(0, 0, -own));
            Assert.True(near.Y > far.Y);
            Assert.True(near.X < far.X, "his left-hand column lies on the left");
            Assert.True(seat.ToScreen(new Vector3(0, 2, own)).Y < seat.ToScreen(new Vector3(0, 0, own)).Y - 50);
        }
        Assert.False(Seats.Of(0).ToScreen(new Vector3(0, 60, -80), out _), "a point behind the viewer has no pixel");
    }
}
