using Quorvex;

namespace Engine.Tests;

public class ColorTests
{
    [Theory]
    [InlineData("#FF8000", "#FF8000")]
    [InlineData("#ff800040", "#FF800040")]
    [InlineData("FF8000", null)]
    [InlineData("#FF80", null)]
    [InlineData("#GG8000", null)]
    public void Colours_are_read_as_they_are_written(string text, string? expected) =>
        Assert.Equal(expected, Color.TryParse(text, out var color) ? color.ToString() : null);
}
