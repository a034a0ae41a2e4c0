using Quorvex;

namespace Engine.Tests;

public sealed class TextureTests
{
    /// <summary>A row of black, grey and white.</summary>
    [Theory]
    [InlineData(false, 3, "0 0.5 1")]
    [InlineData(false, 6, "0 0 0.5 0.5 1 1")]
    [InlineData(true, 4, "0 0.25 0.5 0.75")]
    [InlineData(true, 1, "0")]
    public void Pixels_of_another_size_are_the_nearest_or_blend(bool isSmooth, int width, string expected)
    {
        var row = new Texture(3, 1) { Smooth = isSmooth, [0, 0] = new(0, 0, 0), [1, 0] = new(0.5f, 0.5f, 0.5f), [2, 0] = new(1, 1, 1) };
        var scaled = row.Scaled(width, 2);
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, width).Select(x => MathF.Round(scaled[x, 1].R * 20) / 20)));
    }
}
