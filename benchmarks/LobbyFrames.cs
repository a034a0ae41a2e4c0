using System.Diagnostics;
using System.Numerics;
using AutoGen;
using Quorvex.Game;

namespace Quorvex.Benchmarks;

/// <summary>
/// Opens each page and window of the lobby twice, in a window of the game's size, and prints how long it takes until it can be used
/// and the longest frame on the way. It needs the file in which a server tells its ports. "acts" does what moves most on the pages;
/// "practice", "battle", "replay" and "town" go that way, and tell its parts; "rounds" turns all pages ten times. Words are taken in their order, the first as soon as the town is there.
/// Usage: benchmarks lobby --server FILE [--profile NAME] [wide] [rounds] [acts] [practice] [replay] [town] [battle]
/// </summary>
internal sealed class LobbyFrames
{
    private const int FramesASecond = 60;
    private const double Aftermath = .4, Patience = 30;

    private readonly Engine engine;
    private readonly List<double> times = [];

    private LobbyFrames(Engine engine) => this.engine = engine;

    public static void Run(string[] args)
    {
        Assets.Use(typeof(UILobby).Assembly);
        var options = new EngineOptions { Platform = new() { Profile = "benchmark" } }.With(args);
        using var engine = Engine.Open(options, args.Contains("wide") ? new Window("Lobby", 1920, 1080, isHidden: true) : new Window("Lobby", 720, 1280, isHidden: true));
        Lookups.Clock = Clock.Calendar;
        QXModuleManager.SkipTutorial();
        Application.Start(args.SkipWhile(word => word != "--server").ElementAtOrDefault(1));
        var frames = new LobbyFrames(engine);
        var ways = args.Where(static word => word is "acts" or "rounds" or "practice" or "replay" or "battle" or "town").ToList();
        frames.Until(static () => UILobby.Instance is not null && QXModuleManager.Loading is { Node.Active: false } && Scene.Find("SplashScreen") is null);
        Console.WriteLine($"the town is there {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s after the start, frame {frames.times.Max():0} ms");
        if (ways is [] or ["acts" or "rounds", ..]) frames.TakeGifts();
        if (ways.Count == 0) frames.Visit();
        foreach (var way in ways)
            if (way == "acts") frames.Act();
            else if (way == "rounds") frames.Round();
            else frames.Go(way);
    }

    /// <summary>Pages and windows.</summary>
    private void Visit()
    {
        var lobby = UILobby.Instance!;
        Console.WriteLine($"{"",-18}{"first time",-28}second time");
        var town = (UiNode)UITownPage.Instance!.Node;
        foreach (var page in lobby.PageManager.Pages.Where(page => page != town).Append(town).ToArray())
            Console.WriteLine($"{page.Name,-18}{Turn(page),-28}{Turn(page)}");
        TakeGifts();
        foreach (var (name, show) in Windows())
            Console.WriteLine($"{name,-18}{Open(show),-28}{Open(show)}");

        string Turn(UiNode page)
        {
            if (lobby.CurrentPage == page)
            {
                lobby.GotoPage(UICardPage.Instance!);
                Rest(1);
            }
            var result = Measure(() => lobby.GotoPage(page), () => !lobby.PageManager.IsMoving);
            lobby.GotoPage(page == town ? UICardPage.Instance!.Node : (Node)town);
            Rest(1);
            return result;
        }

        string Open(Action<UILobby> show)
        {
            var result = Measure(() => show(lobby), static () => UIWindowManager.TopWindow is { isShown: true, isAnimating: false });
            TakeGifts();
            return result;
        }
    }

    private static IEnumerable<(string Name, Action<UILobby> Show)> Windows()
    {
        yield return ("card", static lobby => lobby.ShowCardInfo(UICardPage.Instance!.Cards[0], true));
        if (UILobby.Instance!.ChestWindow!.Chests.FirstOrDefault(static chest => chest.Data is not null) is { } chest)
            yield return ("chest", lobby => lobby.ChestWindow!.InfoWindow!.Show(chest));
        foreach (var stall in (EShopType[])[EShopType.Card, EShopType.Material, EShopType.Chest, EShopType.Resource])
            if (Scene.Find("SHOP_WINDOW")!.GetAllBelow<UIShopItem>().FirstOrDefault(item => item.Article is { InStock: > 0 } article && article.Shop == stall) is { } item)
                yield return ($"buy: {stall}", _ => UIShop.Instance!.Ask(item.Article!));
        yield return ("missing gold", static lobby => lobby.ShowBuyGoldWindow(QXClient.Account!.Gold + 500, null));
        yield return ("items", static lobby => lobby.ShowItemBackpackWindow());
        yield return ("arenas", static lobby => lobby.ShowArenaInfo());
        yield return ("arena's chests", static lobby => lobby.ShowArenaChestInfo(KSArenaConfigDataCenter.Arenas[1].SerialNumber));
        yield return ("practice", static lobby => lobby.ShowExerciseWindow());
        yield return ("tasks", static lobby => lobby.ShowActivity());
        yield return ("friends", static lobby => lobby.ShowFriends());
        yield return ("invited friends", static lobby => lobby.ShowRecommend());
        yield return ("wheel", static lobby => lobby.ShowWheel());
        yield return ("mail", static lobby => lobby.ShowMailWindow());
        yield return ("code", static lobby => lobby.ShowRedeemCodeWindow());
        yield return ("profile", static lobby => lobby.ShowOwnProfile());
        yield return ("name", static lobby => lobby.ShowRenameWindow());
        yield return ("ranking", static lobby => lobby.ShowLeaderboard());
        yield return ("replays", static lobby => lobby.ShowReview());
        yield return ("news", static lobby => lobby.ShowNews());
        yield return ("settings", static lobby => lobby.ShowSettingWindow());
        yield return ("languages", static lobby => lobby.ShowLanguageWindow());
        yield return ("account", static lobby => lobby.ShowTransferAccountWindow());
        yield return ("league", static lobby => lobby.ShowLeagueCreateWindow());
        yield return ("subscription", static lobby => lobby.ShowSubscriptionStatusWindow());
    }

    private void Round()
    {
        var lobby = UILobby.Instance!;
        for (var round = 1; round <= 10; round++)
        {
            List<double> turns = [], rests = [];
            foreach (var page in lobby.PageManager.Pages.ToArray())
            {
                times.Clear();
                lobby.GotoPage(page);
                Until(() => !lobby.PageManager.IsMoving);
                turns.AddRange(times);
                times.Clear();
                Rest(1);
                rests.AddRange(times);
            }
            using var own = Process.GetCurrentProcess();
            Console.WriteLine($"round {round}: turning {Tell(turns)}, then {Tell(rests)}, {own.WorkingSet64 >> 20} MB");
        }

        static string Tell(List<double> frames) =>
            $"{frames.Order().ElementAt(frames.Count / 2):0.0} ms, longest {string.Join(", ", frames.OrderDescending().Take(3).Select(static time => $"{time:0}"))}";
    }

    /// <summary>From the town into a battle, or back.</summary>
    private void Go(string way)
    {
        var parts = new List<string>();
        var lobby = UILobby.Instance;
        if (lobby is { IsWorking: true } || UIWindowManager.Count > 0) TakeGifts();
        if (way == "town")
        {
            Part("covered", () => QXBattle.Instance!.Quit(), static () => QXModuleManager.Loading!.IsCovering);
            Part("loaded", null, static () => QXModuleManager.current is UILobby && QXModuleManager.Loading is { isShown: false });
            Part("there", null, static () => QXModuleManager.Loading is { Node.Active: false });
        }
        else
        {
            var isFound = false;
            lobby!.OnMatchSuccess.Add(() => isFound = true);
            if (way == "battle") Part("searched", static () => Scene.Find("Battle")!.Get<Button>()!.Click.Raise(), () => isFound);
            if (way == "practice") Part("tapped", () => lobby.Simulate(0), static () => QXModuleManager.Loading!.isShown);
            if (way == "replay") Part("fetched", () => lobby.Replay(LastMatch()), static () => QXModuleManager.Loading!.isShown);
            Part("shown", null, static () => QXModuleManager.Loading!.isShown);
            Part("loaded", null, static () => QXBattle.Instance is { Scene: not null } && QXModuleManager.Loading is { isShown: false });
            Part("opened", null, static () => QXBattle.Instance is { Hud.Node.Active: true });
        }
        Console.WriteLine($"{way}: {string.Join(", ", parts)}");
        Rest(2);

        void Part(string name, Action? begin, Func<bool> isDone) => parts.Add($"{name} {Measure(begin, isDone, after: 0)}");
    }

    private AutoGen.GameRecord? LastMatch()
    {
        var list = QXClient.GetGameRecordList(GameRecordListType.User, 0);
        Until(() => !list.keepWaiting);
        return list.data is [var last, ..] ? AutoGen.GameRecord.Resolve(last.ID) : null;
    }

    /// <summary>What moves most.</summary>
    private void Act()
    {
        var (lobby, page, deck) = (UILobby.Instance!, UICardPage.Instance!, UICardDeck.Instance!);
        Measure("town", 2);
        lobby.GotoPage(page);
        Measure($"first visit of the page with {page.Cards.Count} cards", 2);
        Measure("the cards at rest", 2);
        Measure("a record changes, and all pages show it", .1, static () => QXClient.Account!.Exp++);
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
    }

    private void Measure(string scene, double seconds, Action? begin = null)
    {
        times.Clear();
        begin?.Invoke();
        Rest(seconds);
        times.Sort();
        Console.WriteLine($"{scene}: median {times[times.Count / 2]:0.0} ms, 90 % below {times[times.Count * 9 / 10]:0.0} ms, longest {times[^1]:0} ms");
    }

    private string Measure(Action? begin, Func<bool> isThere, double after = Aftermath)
    {
        times.Clear();
        var start = Stopwatch.GetTimestamp();
        begin?.Invoke();
        times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        Until(isThere);
        var time = Stopwatch.GetElapsedTime(start).TotalSeconds;
        Rest(after);
        return $"{time:0.00} s, frame {times.Max():0} ms";
    }

    private void TakeGifts()
    {
        for (var end = Clock.Real + 1; Clock.Real < end || UIWindowManager.Count > 0; Frame())
        {
            if (UIWindowManager.TopWindow is not { isShown: true } window) continue;
            window.Close();
            end = Clock.Real + 1;
        }
    }

    private void Until(Func<bool> condition)
    {
        for (var end = Clock.Real + Patience; !condition(); Frame())
        {
            if (Clock.Real > end) throw new TimeoutException($"nothing came of it; on top is {UIWindowManager.TopWindow?.GetType().Name ?? "no window"}, and {UIMessage.Instance?.Node.GetBelow<Label>()?.Text}");
            UIGuideMachine.Instance?.Remove();
            if (UIMessage.Instance is { isShown: true }) Scene.Find("row/Yes")?.Get<Button>()?.Click.Raise();
        }
    }

    private void Rest(double seconds)
    {
        for (var end = Clock.Real + seconds; Clock.Real < end;)
            Frame();
    }

    /// <summary>Frames come as often as for a player, or what is done bit by bit would seem to cost nothing.</summary>
    private void Frame()
    {
        var start = Stopwatch.GetTimestamp();
        engine.Step();
        var time = Stopwatch.GetElapsedTime(start);
        times.Add(time.TotalMilliseconds);
        if (TimeSpan.FromSeconds(1d / FramesASecond) - time is { Ticks: > 0 } rest) Thread.Sleep(rest);
    }
}
