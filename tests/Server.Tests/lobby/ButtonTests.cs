namespace Server.Tests;

/// <summary>Whatever can be tapped does something, and once.</summary>
public sealed class ButtonTests(RunningServer server)
{
    [Theory]
    [InlineData("Town")]
    [InlineData("Card")]
    [InlineData("SHOP_WINDOW")]
    [InlineData("Guild")]
    [InlineData("League")]
    public void Every_button_does_something_once(string page)
    {
        using var gamer = new Gamer(server);
        using var complaints = new Complaints(LogLevel.Error);
        using var walk = new ButtonWalk(gamer, page);
        walk.Run();
        Assert.True(walk.Faults.Count == 0, string.Join('\n', walk.Faults));
        Assert.Null(complaints.First);
    }
}
