using Quorvex.Battle;
using static Server.Tests.Sight;

namespace Server.Tests;

/// <summary>
/// Somebody who plays every day. He knows only what stands on the screen: the first habit that finds something there does one thing,
/// and then he looks again.
/// </summary>
internal sealed class Regular : IDisposable
{
    /// <summary>So often he touches a window that does not go.</summary>
    private const int Stubbornness = 40;

    /// <summary>Seconds in which the eye takes in what has changed.</summary>
    private const double Glance = 0.5;

    /// <summary>So much faster runs a battle that no server paces.</summary>
    private const float Haste = 20;

    private const double LongFrame = 0.06;

    /// <summary>No visit takes more looks.</summary>
    private const int Endless = 5000;

    private static readonly string[] WaysOut = ["Done", "Close", "Back"];

    private readonly RunningServer server;
    private readonly Random dice;
    private readonly (string Name, Func<bool> Act)[] habits;

    /// <summary>What he has touched at this visit, and what of it has done nothing.</summary>
    private readonly HashSet<string> known = [], dead = [];

    private Gamer gamer;
    private Visitor? company;
    private QXBattle? battle;
    private int? before;
    private string tapped = "";
    private int battles, caredFor, curiosity, touches;
    private volatile bool hasAsked;

    public Regular(RunningServer server, int seed)
    {
        (this.server, dice) = (server, new(seed));
        gamer = Start(null);
        habits =
        [
            ("reads and agrees", () => Tap(Scene.Find("row/Yes"))),
            ("fights", Fight),
            ("follows the hand", () => Tap(Root.GetBelow<UIGesture>()?.Node.Parent)),
            ("changes his deck", () => UICardDeck.Instance?.state == UICardDeck.State.Using && Tap(Choose(Cards.Where(static slot => slot.Get<UIDeckSlot>() is not null)))),
            ("reads about a card", () => dice.Next(3) > 0 && Tap(Scene.Find("FocusCard/Info"))),
            ("improves a card", () => Tap(Choose(Cards.Where(static slot => IsRipe(slot.Get<UICardSlot>()!.pluggedCard))))),
            ("takes", () => Tap(Choose(Controls.Where(IsCalling)))),
            ("chooses a guild", () => Tap(Choose(All<UIGuildView>()))),
            ("asks for a card", AskForCard),
            ("speaks", () => UIGuild.IsShow && UIGuild.HasGuild && Tap(Choose(Controls.Where(static control => control.Get<Control>()!.Look == "field"))) && Write("Who is up for a duel?")),
            ("opens a chest", () => Tap(Choose(Chests))),
            ("looks at an item", () => Tap(Choose(Controls.Where(static control => control.Get<UICardInfoVisual>() is not null)))),
            ("leaves the window", LeaveWindow),
            ("is curious", () => curiosity > 0 && Tap(Choose(Controls.Where(static control => !control.Get<Control>()!.Look.EndsWith(" red", StringComparison.Ordinal)))) && curiosity-- > 0),
            ("looks after his cards", () => caredFor != battles && UILobby.Instance?.CurrentPage.Name != "Cards" && UICardPage.Instance!.Cards.Any(IsRipe) && Tap(Scene.Find("Tabs/Cards")) && (caredFor = battles) >= 0),
            ("looks into his bag", () => Tap(Choose(Named("Gifts/Items")))),
            ("visits his guild", () => Tap(Choose(Named("Tabs/Guild")))),
            ("goes home", () => UILobby.Instance?.CurrentPage.Name != "Town" && Tap(Scene.Find("Tabs/Town"))),
            ("goes to battle", () => battles > 0 && Tap(Scene.Find("Battle")) && battles-- > 0),
        ];
    }

    public Client Client => gamer.Client;

    public List<string> Story { get; } = [];

    /// <summary>Cards that he has asked his guild for.</summary>
    public HashSet<string> Wishes { get; } = [];

    /// <summary>Buttons that did nothing.</summary>
    public List<string> DeadButtons { get; } = [];

    /// <summary>In seconds, and after what. A busy machine makes it longer.</summary>
    public (double Time, string After) LongestWait { get; private set; }

    /// <summary>Plays until nothing calls him any more.</summary>
    /// <param name="company">Is there at the same time. Alone he may see the server die, and then everything may take longer.</param>
    public void Visit(int battles, Visitor? company = null)
    {
        (this.battles, this.company, caredFor, curiosity) = (battles, company, -1, 3);
        LongestWait = default;
        known.Clear();
        dead.Clear();
        Tell(() =>
        {
            // Something may just be on its way, or come to a player who rests.
            for (int idle = 0, looks = 0; idle < 10; idle = Array.Exists(habits, Does) ? 0 : idle + 1)
            {
                Assert.True(looks++ < Endless, "he never ends");
                Wait();
            }
        });
    }

    /// <summary>Ends the game and starts it again.</summary>
    public void Restart()
    {
        gamer.Dispose();
        Tell(() => gamer = Start(Client.Device));
    }

    public void Dispose() => gamer.Dispose();

    private Gamer Start(string? device)
    {
        var gamer = new Gamer(server, device: device, isPupil: true, hasServices: true);
        CNetworkManager.Instance.Net.Trace += (number, _) =>
        {
            // What is only noted has no answer.
            if (number != Up.NetRedisLog.Number && ButtonWalk.Requests.Contains(number)) hasAsked = true;
        };
        return gamer;
    }

    /// <summary>A report of a fault is no use without what came before.</summary>
    private void Tell(Action chapter)
    {
        try
        {
            chapter();
        }
        catch (Exception fault)
        {
            throw new InvalidOperationException($"after {string.Join('\n', Story.TakeLast(20))}", fault);
        }
    }

    private bool Does((string Name, Func<bool> Act) habit)
    {
        Story.Add(habit.Name);
        if (habit.Act())
        {
            if (Story is [.., var before, var last] && before == last) Story.RemoveAt(Story.Count - 1);
            touches = habit.Act == LeaveWindow ? touches + 1 : 0;
            return touches < Stubbornness ? true : throw new InvalidOperationException($"{UIWindowManager.TopWindow?.Node.Name} stays");
        }
        Story.RemoveAt(Story.Count - 1);
        return false;
    }

    /// <summary>One that he has not touched yet.</summary>
    private UiNode? Choose(IEnumerable<UiNode> nodes)
    {
        UiNode[] fresh = [.. nodes.Where(node => !known.Contains(KeyOf(node)) && CanSee(node))];
        return fresh.Length == 0 ? null : fresh[dice.Next(fresh.Length)];
    }

    private bool Tap(Node? what)
    {
        if (what is not UiNode node || !CanSee(node)) return false;
        known.Add(tapped = KeyOf(node));
        ScrollTo(node);
        if (!Engine.IsInReach(node)) return false;
        Story[^1] += $": {tapped}";
        // A tab that is chosen has nothing more to do, a field waits for letters, and the hint that still stands may be told anew.
        (before, hasAsked) = (node.Get<Control>() is null or Toggle { IsOn: true } or TextInput || Scene.Find("Hint") is not null ? null : Impression, false);
        Client.AtOnce(() => Client.Engine.Tap(node.WorldRect.Center));
        // On a busy machine a hint has come and gone when he looks again.
        if (before != Impression) before = null;
        return true;
    }

    private bool Write(string text)
    {
        Client.Engine.Type(text);
        return true;
    }

    private void ScrollTo(UiNode node)
    {
        for (var turns = 0; turns < 40 && !Engine.IsInReach(node) && node.GetAbove<ScrollView>() is { } view; turns++)
        {
            var middle = ((UiNode)view.Node).WorldRect.Center;
            Client.Engine.Wheel(middle, node.WorldRect.Center.Y < middle.Y ? -2 : 2);
            var end = Clock.Real + Glance;
            Client.Hurry(() => Clock.Real > end);
        }
    }

    private bool AskForCard()
    {
        if (Choose(All<UICardBackPackCard>()) is not { } card || !Tap(card)) return false;
        Wishes.Add($"{card.Get<UICardBackPackCard>()!.Entity.ID}");
        return true;
    }

    private bool LeaveWindow()
    {
        if (UIWindowManager.TopWindow is not { } window) return false;
        return Tap(Controls.FirstOrDefault(static control => WaysOut.Contains(control.Name) && CanSee(control)) ?? (UiNode)window.Node);
    }

    /// <summary>A computer plays in his place.</summary>
    private bool Fight()
    {
        if (QXBattle.Instance is not { } now) return false;
        if (now != battle && now.Sim is { State: not State.WAIT_START })
        {
            Gamer.PutComputer(battle = now);
            if (QXBattleData.Instance.PlayMode != QXBattleData.Mode.Multiple) Clock.Scale = Haste;
        }
        if ((Scene.Find("Trainer/Skip") ?? Scene.Find("Result")) is UiNode target) Client.Engine.Tap(target.WorldRect.Center);
        return true;
    }

    /// <summary>Until the game has done what it was asked, and a moment more.</summary>
    private void Wait()
    {
        var since = Clock.Real;
        Client.Hurry(() =>
        {
            company?.Work();
            return Clock.Real > since + Glance && !IsBusy;
        }, Leap);
        if (company is not null) Judge(Clock.Real - since);
        before = null;
    }

    /// <summary>
    /// Time flies where only the game takes it. What the server works on must not seem late, and the processor is its own then.
    /// </summary>
    private double Leap(double seconds)
    {
        var (isWaiting, isMatching) = (Client.IsAsking || !CNetworkManager.isConnected, UILobby.Instance is { IsMatching: true });
        // Until it is loaded a battle has no simulation.
        var isPlaying = QXBattle.Instance is { Sim: null } or { Sim.State: not State.WAIT_START, Turns.SyncActions: true };
        if (!isWaiting && !isMatching && !isPlaying) return LongFrame;
        Thread.Sleep(1);
        if (isWaiting) return 0;
        // The search goes faster, but one frame that the machine held up is no longer for that.
        return isMatching ? Math.Min(LongFrame, 20 * (seconds + 0.001)) : 3 * (seconds + 0.001);
    }

    private void Judge(double waited)
    {
        if (waited > LongestWait.Time) LongestWait = (waited, Story.LastOrDefault() ?? "the start");
        if (before is null || hasAsked || before != Impression) return;
        // What has just come may not take taps yet: whoever is in earnest tries again.
        if (dead.Add(tapped)) known.Remove(tapped);
        else DeadButtons.Add($"{tapped} after {string.Join(", ", Story.TakeLast(6))}");
    }
}
