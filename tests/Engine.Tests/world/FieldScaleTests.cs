/*
 * Checks that the share of the full size at which the field is drawn follows the time its frames
 * take. Play feeds FieldScale made-up times and counts the size changes; since the share is read
 * anew for each frame, a smaller field costs less at once.
 */
using Quorvex;

namespace Engine.Tests;

public class FieldScaleTests
{
    private readonly FieldScale scale = new();

    /// <summary>
    /// At 3 ms a megapixel, 8.29 megapixels take 24.9 ms, and at a share of 0.64 about 10.2.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, .64f)]
    [InlineData(100, .41f)] // not below what every machine draws in time
    public void The_field_shrinks_until_frames_come_in_time_and_then_stays(double millisecondsPerMegapixel, float expected)
    {
        scale.Begin(3840, 2160);
        Assert.True(Play(millisecondsPerMegapixel, frames: 45) <= 3); // somebody waits for it
        Assert.Equal(expected, scale.Share, .01f);
        Assert.Equal(0, Play(millisecondsPerMegapixel));
    }

    [Fact]
    public void After_a_busy_time_it_grows_again()
    {
        scale.Begin(3840, 2160);
        Play(100);
        Play(.5, frames: 100_000);
        Assert.Equal(1, scale.Share);
    }

    [Fact]
    public void The_size_that_all_screens_are_drawn_for_is_never_reduced()
    {
        scale.Begin(720, 1280);
        Assert.False(scale.CanChange);
    }

    /// <returns>How often the size has changed.</returns>
    private int Play(double millisecondsPerMegapixel, int frames = 1000)
    {
        var changes = 0;
        for (var frame = 0; frame < frames; frame++)
            changes += scale.Add(3840 * 2160 / 1e6 * scale.Share * scale.Share * millisecondsPerMegapixel) ? 1 : 0;
        return changes;
    }
}
