using Quorvex;

namespace Engine.Tests;

public class PlatformTests
{
    [Theory]
    [InlineData("https://example.org/a b?x=\"1\"", "https://example.org/a%20b?x=%221%22")]
    [InlineData("mailto:help@example.org", "mailto:help@example.org")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("/usr/bin/true", null)]
    [InlineData("--help", null)]
    [InlineData("javascript:alert(1)", null)]
    public void Only_pages_and_mails_are_opened(string address, string? expected)
    {
        Platform.Desktop = new Desktop();
        Assert.Equal(expected is not null, Platform.OpenAddress(address));
        Assert.Equal(expected, Platform.Desktop.Opened?.AbsoluteUri);
    }

    [Fact]
    public void The_date_follows_the_file_that_a_server_shares()
    {
        var file = Path.GetTempFileName();
        using var server = new ShiftedTime(file);
        using (Quorvex.Engine.Headless(new EngineOptions().With(["--time-offset", file])))
        {
            server.Offset = TimeSpan.FromDays(2);
            Assert.InRange(Clock.Calendar.GetUtcNow(), server.GetUtcNow().AddMinutes(-1), server.GetUtcNow().AddMinutes(1));
        }
        File.Delete(file);
    }
}
