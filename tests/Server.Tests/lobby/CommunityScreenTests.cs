namespace Server.Tests;

/// <summary>The windows about friends, letters and news, as a player uses them.</summary>
public sealed class CommunityScreenTests(RunningServer server)
{
    [Fact]
    public void News_lead_to_their_articles()
    {
        using var gamer = new Gamer(server);
        UILobby.Instance!.ShowNews();
        gamer.Client.Until(static () => UIWindowManager.TopWindow is UINews);
        var titles = UIWindowManager.TopWindow!.Node.GetAllBelow<UINewsTitle>(inactive: true).Where(static title => title.LinkPrefab.Length > 0).ToList();
        Assert.NotEmpty(titles);
        Assert.All(titles, static title =>
        {
            Assert.NotNull(AssetBundleLoader.LoadAsset<Node>("news/bundle", title.LinkPrefab));
            Assert.True(title.BigImageAsset.Length == 0 || AssetBundleLoader.LoadAsset<Sprite>("news/art", title.BigImageAsset) is not null);
        });
    }

    [Fact]
    public void A_letter_goes_when_its_gift_is_taken()
    {
        using var gamer = new Gamer(server);
        UILobby.Instance!.ShowMailWindow();
        gamer.Client.Until(static () => Letters > 0);
        gamer.Rest();
        var letters = Letters;
        // The first of the name is in the template of the rows.
        Scene.Find("MAIL_WINDOW")!.GetAllBelow<Button>().First(static button => button.Node is { Name: "Take", IsActive: true }).Click.Raise();
        gamer.Client.Until(() => Letters == letters - 1);
    }

    [Fact]
    public void Only_an_idle_friend_can_be_removed()
    {
        using var gamer = new Gamer(server);
        var idle = KSGameConfigDataCenter.GConfig.FriendDelDays * 86400;
        Assert.Equal([13, 15, 13, 77, 79], new[] { (0, 0), (-5, 0), (0, idle), (0, idle + 1), (-5, idle + 1) }
            .Select(static friend => (int)UIUserActionWindow.OfFriend(friend.Item1, friend.Item2)));
    }

    private static int Letters => Scene.Find("MAIL_WINDOW")?.GetAllBelow<UIMailItem>().Count ?? 0;
}
