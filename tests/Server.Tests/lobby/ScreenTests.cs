namespace Server.Tests;

/// <summary>What the window makes of the lobby's frames.</summary>
public sealed class ScreenTests(RunningServer server)
{
    [Fact]
    public void Frames_of_which_only_parts_are_drawn_look_as_if_all_were()
    {
        Assert.SkipUnless(OperatingSystem.IsWindows() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")), "needs a display");
        using var gamer = new Gamer(server);
        gamer.FindCard();
        var (lobby, page, deck) = (UILobby.Instance!, UICardPage.Instance!, UICardDeck.Instance!);
        Watch("the town", 3, 0.2);
        lobby.ShowSettingWindow();
        Watch("a window that pops up", 4);
        UIWindowManager.TopWindow!.Close();
        Watch("a window that goes", 4);
        lobby.GotoPage(page);
        Watch("the card page", 4);
        deck.UseCard(page.Cards.First(deck.CanUse));
        Watch("a card in hand", 2);
        deck.PutCard(page.Node.GetBelow<UIDeckSlot>()!);
        Watch("a card that glides", 3);
        deck.OnClick_Sort();
        Watch("cards that change places", 3);
        lobby.GotoPage(UIShop.Instance!);
        Watch("the shop", 3, 0.1);
        foreach (var place in (float[])[.98f, .7f, 0])
        {
            UIShop.Instance!.Node.GetBelow<ScrollView>()!.Position = place;
            Watch("a shop that scrolls", 1);
        }
        lobby.ShowOpenChestWindow(new() { ChestID = 520005000, Resource = 200, CardInfo = [[3, QXClient.Account!.CardBackpack![0].ID]] });
        Watch("a chest", 4, 0.4);

        void Watch(string what, int count, double pace = 1 / 30.0)
        {
            for (var frame = 0; frame < count; frame++)
            {
                gamer.Client.Skip(pace);
                gamer.Client.Engine.Step();
                gamer.Client.Engine.Picture().Destroy(); // what has grown is drawn sharper once it rests
                var inParts = gamer.Client.Engine.Picture();
                Window.DrawsParts = false;
                var whole = gamer.Client.Engine.Picture();
                Window.DrawsParts = true;
                Assert.True(IsAlike(inParts.Pixels!.GetPixelSpan(), whole.Pixels!.GetPixelSpan()), $"{what}, frame {frame}");
                inParts.Destroy();
                whole.Destroy();
            }
        }
    }

    /// <summary>Graphics cards round a little differently on the screen and elsewhere.</summary>
    private static bool IsAlike(ReadOnlySpan<byte> pixels, ReadOnlySpan<byte> others)
    {
        for (var i = 0; i < pixels.Length; i++)
            if (Math.Abs(pixels[i] - others[i]) > 1)
                return false;
        return pixels.Length == others.Length;
    }
}
