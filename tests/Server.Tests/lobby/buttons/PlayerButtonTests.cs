namespace Server.Tests;

public sealed class PlayerButtonTests(RunningServer server) : ButtonTests(server)
{
    [Fact]
    public void Every_button_about_the_player_does_something_once()
    {
        using var gamer = Rich();
        Walk(gamer, walk =>
        {
            walk.TryWindow("tasks", static lobby => lobby.ShowActivity());
            walk.TryWindow("mail", static lobby => lobby.ShowMailWindow());
            walk.TryWindow("code", static lobby => lobby.ShowRedeemCodeWindow());
            walk.TryWindow("profile", static lobby => lobby.ShowOwnProfile());
            walk.TryWindow("name", static lobby => lobby.ShowRenameWindow());
            walk.TryWindow("replays", static lobby => lobby.ShowReview());
            walk.TryWindow("settings", static lobby => lobby.ShowSettingWindow());
        });
    }
}
