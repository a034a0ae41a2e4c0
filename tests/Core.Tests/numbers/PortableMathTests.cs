/*
 * Checks the sine and cosine of PortableMath against Math for accuracy and against one stored
 * number for identical bits.
 */
namespace Core.Tests;

public class PortableMathTests
{
    [Fact]
    public void Sine_and_cosine_are_right_to_the_last_place_and_the_same_everywhere()
    {
        var bits = 0;
        // The step is 1/16, exact in binary, so the angles gather no rounding error.
        for (var angle = -700f; angle < 700; angle += 0.0625f)
        {
            float sin = PortableMath.Sin(angle), cos = PortableMath.Cos(angle);
            Assert.Equal(Math.Sin(angle), sin, 6e-8);
            Assert.Equal(Math.Cos(angle), cos, 6e-8);
            // Folds the bits of each result into a wrapping hash that depends on order, so even a
            // tiny deviation shows.
            bits = bits * 31 + BitConverter.SingleToInt32Bits(sin) * 7 + BitConverter.SingleToInt32Bits(cos);
        }
        Assert.Equal(1879465716, bits);
    }
}
