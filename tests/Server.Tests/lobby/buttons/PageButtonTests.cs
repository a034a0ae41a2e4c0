namespace Server.Tests;

public sealed class PageButtonTests(RunningServer server) : ButtonTests(server)
{
    [Theory]
    [InlineData("Town")]
    [InlineData("Card")]
    [InlineData("SHOP_WINDOW")]
    [InlineData("Guild")]
    [InlineData("League")]
    public void Every_button_does_something_once(string page)
    {
        using var gamer = new Gamer(Server);
        Walk(gamer, walk => walk.Explore(page));
    }
}
