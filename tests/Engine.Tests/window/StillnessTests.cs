/*
 * Checks when a frame may be put off because it hardly differs from the last one drawn. Waits
 * plays one frame and, like a renderer, clears the texture's mark when the frame is drawn.
 */
using System.Numerics;
using Quorvex;

namespace Engine.Tests;

public class StillnessTests
{
    private readonly Texture texture = new(20, 20);
    private readonly DrawList list = new();
    private readonly Stillness stillness = new();

    /// <summary>
    /// A shift of 1 or a shade of 3 waits four frames and a shift of 2 none, unless 10 pixels are
    /// stretched over 20, where 2 is one pixel of the texture.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 30)] // the system may have lost the picture
    [InlineData(1, 0, 4)]
    [InlineData(0, 3, 4)]
    [InlineData(2, 0, 0)]
    [InlineData(2, 0, 4, 10)] // enlarged, and so as soft
    [InlineData(0, 40, 0)]
    public void Only_what_nobody_sees_waits_and_never_for_long(float way, int shade, int most, int part = 20)
    {
        Assert.False(Waits(0, 0, part: part));
        var left = 0;
        while (Waits(way, shade, part: part))
            left++;
        Assert.Equal(most, left);
    }

    [Fact]
    public void New_pictures_and_new_things_are_shown_at_once()
    {
        Assert.False(Waits(0, 0));
        // From here on each call changes one thing against the frame drawn before.
        Assert.False(Waits(0, 0, baked: 1));
        Assert.False(Waits(0, 0, baked: 1, things: 2));
        texture[0, 0] = Color.White;
        Assert.False(Waits(0, 0, baked: 1, things: 2));
    }

    private bool Waits(float way, int shade, long baked = 0, int things = 1, int part = 20)
    {
        list.Clear(new Rect(0, 0, 100, 100));
        for (var i = 0; i < things; i++)
            list.Add(texture, Matrix3x2.Identity, new Rect(10 + way, 10, 20, 20), new Rect(0, 0, part, part), 0xFF808080 + (uint)shade);
        list.Finish();
        var waits = stillness.CanWait(list, baked);
        if (!waits)
            texture.Changed = false; // drawn
        return waits;
    }
}
