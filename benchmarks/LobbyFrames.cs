using System.Numerics;
using Quorvex.Game;

namespace Quorvex.Benchmarks;

/// <summary>
/// Walks through the lobby of a new player in a window of the game's size, and prints what the frames of each scene cost. It needs the
/// file in which a server tells its ports. With LP_NUM_THREADS=0 all drawing is counted, whatever else the machine does.
/// Usage: benchmarks lobby --server FILE
/// </summary>
internal static class LobbyFrames
{
    private const int FramesASecond = 60;

    public static void Run(string[] args)
    {
        Assets.Use(typeof(UILobby).Assembly);
        var options = new EngineOptions { Platform = new() { Profile = "benchmark" }, Clock = new ManualTime() };
        using var engine = Engine.Open(options, new Window("Lobby", 720, 1280, isHidden: true));
        QXModuleManager.SkipTutorial();
        QXModuleManager.Create(args.SkipWhile(word => word != "--server").ElementAtOrDefault(1));
        engine.Until(() => QXModuleManager.current is UILobby && QXModuleManager.Loading is { Node.Active: false }, 600);
        for (var quiet = 0; quiet < 2 * FramesASecond; quiet++)
        {
            if (UIWindowManager.TopWindow is { } gift)
            {
                gift.Close();
                quiet = 0;
            }
            engine.Step();
        }
        var (lobby, page, deck) = (UILobby.Instance!, UICardPage.Instance!, UICardDeck.Instance!);
        Measure("town", 2);
        lobby.GotoPage(page);
        Measure($"first visit of the page with {page.Cards.Count} cards", 2);
        Measure("the cards at rest", 2);
        deck.UseCard(page.Cards.First(deck.CanUse));
        Measure("a card is lifted", 1);
        deck.PutCard(page.Node.GetBelow<UIDeckSlot>()!);
        Measure("it goes into the deck", 1);
        deck.OnClick_Sort();
        Measure("all cards change places", 1);
        lobby.GotoPage(UIShop.Instance!);
        Measure("first visit of the shop", 2);
        for (var row = 0; row < 3; row++)
            Measure("the shop scrolls", 1, () => engine.Drag(new Vector2(360, 1000), new Vector2(360, 300)));

        var cards = QXClient.Account!.CardBackpack!;
        lobby.ShowOpenChestWindow(new() { ChestID = 520005000, Resource = 200, CardInfo = [.. cards.Take(5).Select(card => (List<int>)[3, card.ID])] });
        Measure("a chest opens", 2);
        for (var reward = 0; reward < 6; reward++)
            Measure("a reward flies out", 1.5, () => engine.Tap(new Vector2(360, 700)));

        void Measure(string scene, double seconds, Action? begin = null)
        {
            begin?.Invoke();
            var times = new double[(int)(seconds * FramesASecond)];
            for (var frame = 0; frame < times.Length; frame++)
            {
                var start = MatchFrames.ProcessorTime();
                engine.Step();
                times[frame] = MatchFrames.ProcessorTime() - start;
            }
            Array.Sort(times);
            Console.WriteLine($"{scene}: median {times[times.Length / 2]:0.0} ms, 90 % below {times[times.Length * 9 / 10]:0.0} ms, longest {times[^1]:0} ms");
        }
    }
}
