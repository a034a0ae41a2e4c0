/*
 * Checks the vector and rotation types: fixed-point rounding of lengths and unit vectors, the
 * direction of turns, wrapping cells and integer comparison. The expected numbers include the
 * rounding loss, so they are exact results and not approximations.
 */
namespace Core.Tests;

public class VectorTests
{
    [Fact]
    public void Lengths_are_rounded_down_and_distances_on_the_field_ignore_heights()
    {
        // The root of 3 is 7094.48 steps of 1/4096 and is cut to 7094.
        Assert.Equal(7094, FVector3.One.Magnitude.RawValue);
        // With heights left out, the differences are 3 and 4, which gives 5.
        Assert.Equal(5, FVector3.DistanceXZ(new(0, 5, 0), new(3, -2, 4)));
    }

    /// <summary>
    /// For 3 the reciprocal is cut to 1365, and 3 * 1365 = 4095; for 100 it is 40, which gives
    /// 4000. Long vectors therefore come out visibly shorter than 1, and a zero vector stays zero.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 4096)]
    [InlineData(3, 4095)]
    [InlineData(100, 4000)]
    public void Normalizing_multiplies_by_the_truncated_reciprocal(int length, int expected) =>
        Assert.Equal(expected, new FVector3(length, 0, 0).Normalized.x.RawValue);

    [Fact]
    public void A_turn_about_the_vertical_leads_from_forward_to_right()
    {
        // Fixes the sense of rotation: a positive angle turns forward to the right, not to the
        // left.
        Assert.Equal(FVector3.Right, Rotation.AboutVertical(90) * FVector3.Forward);
        Assert.Equal(new FVector3(3, -2, 4), Rotation.Identity * new FVector3(3, -2, 4));
    }

    [Fact]
    public void Cells_wrap_at_256()
    {
        // 250 + 10 = 260 wraps to 4, and below, 2 - 3 wraps to 255.
        Assert.Equal(new Byte2(4, 4), new Byte2(250, 3) + new Byte2(10, 1));
        Assert.Equal(new Byte2(255, 255), new Byte2(2, 2) - 3);
        Assert.Equal("Byte2(3, 7)", new Byte2(3, 7).ToString());
    }

    [Fact]
    public void Integer_vectors_differ_when_any_component_does()
    {
        Assert.True(new Vector2i(1, 2) != new Vector2i(1, 3));
        Assert.True(new Vector3i(1, 2, 3) != new Vector3i(0, 2, 3));
        Assert.Equal(169f, Vector3i.DistanceSqu(new(3, 4, 12), default));
    }
}
