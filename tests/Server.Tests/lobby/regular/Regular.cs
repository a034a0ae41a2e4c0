using System.Globalization;
using System.Text.RegularExpressions;
using Quorvex.Battle;

namespace Server.Tests;

/// <summary>
/// Somebody who plays every day. He knows only what stands on the screen: the first habit that finds something there does one thing,
/// and then he looks again.
/// </summary>
internal sealed partial class Regular : IDisposable
{
    /// <summary>So often he touches a window that does not go.</summary>
    private const int Stubbornness = 40;

    /// <summary>Seconds in which the eye takes in what has changed.</summary>
    private const double Glance = 0.5;

    /// <summary>So much faster runs a battle that no server paces.</summary>
    private const float Haste = 20;

    /// <summary>No visit takes more looks.</summary>
    private const int Endless = 5000;

    private static readonly string[] WaysOut = ["Done", "Close", "Back"];

    private readonly RunningServer server;
    private readonly Random dice;
    private readonly (string Name, Func<bool> Act)[] habits;

    /// <summary>What he has touched at this visit.</summary>
    private readonly HashSet<string> known = [];
    private Gamer gamer;
    private QXBattle? battle;
    private int battles, curiosity, touches;

    public Regular(RunningServer server, int seed)
    {
        (this.server, dice) = (server, new(seed));
        gamer = new(server, isPupil: true, hasServices: true);
        habits =
        [
            ("reads and agrees", () => Tap(Scene.Find("row/Yes"))),
            ("fights", Fight),
            ("follows the hand", () => Tap(Root.GetBelow<UIGesture>()?.Node.Parent)),
            ("changes his deck", () => UICardDeck.Instance?.state == UICardDeck.State.Using && Tap(Choose(Cards.Where(static slot => slot.Get<UIDeckSlot>() is not null)))),
            ("reads about a card", () => dice.Next(3) > 0 && Tap(Scene.Find("FocusCard/Info"))),
            ("improves a card", () => Tap(Choose(Cards.Where(static slot => IsRipe(slot.Get<UICardSlot>()!.pluggedCard))))),
            ("takes", () => Tap(Choose(Controls.Where(IsCalling)))),
            ("opens a chest", () => Tap(Choose(Chests))),
            ("leaves the window", LeaveWindow),
            ("is curious", () => curiosity > 0 && Tap(Choose(Controls)) && curiosity-- > 0),
            ("looks after his cards", () => UICardPage.Instance is { } page && UILobby.Instance?.CurrentPage != page.Node && page.Cards.Any(IsRipe) && Tap(Choose([(UiNode)Scene.Find("Tabs/Cards")!]))),
            ("goes home", () => UILobby.Instance?.CurrentPage.Name != "Town" && Tap(Scene.Find("Tabs/Town"))),
            ("goes to battle", () => battles > 0 && Tap(Scene.Find("Battle")) && battles-- > 0),
        ];
    }

    public List<string> Story { get; } = [];

    public Client Client => gamer.Client;

    /// <summary>Plays until nothing calls him any more.</summary>
    public void Visit(int battles)
    {
        (this.battles, curiosity) = (battles, 3);
        known.Clear();
        try
        {
            // Something may just be on its way.
            for (int idle = 0, looks = 0; idle < 4; idle = Array.Exists(habits, Does) ? 0 : idle + 1)
            {
                Assert.True(looks++ < Endless, "he never ends");
                Wait();
            }
        }
        catch (Exception fault)
        {
            throw Tell(fault);
        }
    }

    /// <summary>Ends the game and starts it again.</summary>
    public void Restart()
    {
        gamer.Dispose();
        try
        {
            gamer = new(server, device: Client.Device, isPupil: true, hasServices: true);
        }
        catch (Exception fault)
        {
            throw Tell(fault);
        }
    }

    public void Dispose() => gamer.Dispose();

    private InvalidOperationException Tell(Exception fault) => new($"after {string.Join("\n", Story.TakeLast(20))}", fault);

    private static Node Root => QXModuleManager.Instance!.Node;

    private static IEnumerable<UiNode> Controls => Root.GetAllBelow<Control>().Where(static control => control.IsUsable).Select(static control => (UiNode)control.Node);

    private static IEnumerable<UiNode> Cards => Root.GetAllBelow<UICardSlot>().Where(static slot => slot is { pluggedCard: not null }).Select(static slot => (UiNode)slot.Node);

    private static IEnumerable<UiNode> Chests => Root.GetAllBelow<UIChestItem>()
        .Where(static chest => chest.LockState == UIChestItem.ELockState.FINISHED || (chest.LockState == UIChestItem.ELockState.LOCK && UILobby.Instance?.ChestWindow?.IsCounting == false))
        .Select(static chest => (UiNode)chest.Node);

    /// <summary>What is bright, or has a badge, wants to be touched.</summary>
    private static bool IsCalling(UiNode node) => (Bright.IsMatch(node.Get<Control>()!.Look) || node.GetBelow<UIBadge>() is not null) && node.Name != "Battle" &&
        IsWorthIt(string.Concat(node.GetAllBelow<Label>().Select(static label => label.Text)), isImprovement: node.Name == "Upgrade");

    /// <summary>He pays no money. Half of his gold is for better cards, and diamonds he saves.</summary>
    private static bool IsWorthIt(string text, bool isImprovement)
    {
        var price = Price.Match(text);
        if (!price.Success) return !text.Contains('$', StringComparison.Ordinal);
        var purse = price.Groups[2].Value is not ("0" or "gold") ? QXClient.Account!.Diamond / 10 : isImprovement ? QXClient.Account!.Gold : QXClient.Account!.Gold / 2;
        return int.Parse(price.Groups[1].Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture) <= purse;
    }

    private static bool IsRipe(UICard? card) => card is { CanEvolute: true } && card.Evolution!.Gold <= QXClient.Account!.Gold;

    /// <summary>Also what he can scroll to.</summary>
    private static bool CanSee(UiNode node) => Engine.IsInReach(node) || node.GetAbove<ScrollView>() is { } view && Engine.IsInReach((UiNode)view.Node);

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

    /// <summary>Where it stands, and what it says.</summary>
    private static string KeyOf(UiNode node)
    {
        var around = node.GetAbove<UIMessage>()?.Node ?? UIWindowManager.TopWindow?.Node;
        return $"{around?.Name} {around?.GetBelow<Label>()?.Text} {node.Parent?.Name}/{node.Name} {node.GetBelow<Label>()?.Text} {node.Get<UICardSlot>()?.pluggedCard?.entityData}";
    }

    private bool Tap(Node? what)
    {
        if (what is not UiNode node || !CanSee(node)) return false;
        Story[^1] += $": {KeyOf(node)}";
        known.Add(KeyOf(node));
        ScrollTo(node);
        Client.Engine.Tap(node.WorldRect.Center);
        return true;
    }

    private void ScrollTo(UiNode node)
    {
        for (var turns = 0; turns < 40 && !Engine.IsInReach(node) && node.GetAbove<ScrollView>() is { } view; turns++)
        {
            var middle = ((UiNode)view.Node).WorldRect.Center;
            Client.Engine.Wheel(middle, node.WorldRect.Center.Y < middle.Y ? -2 : 2);
            Pass(Glance);
        }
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
            if (!QXBattleData.Instance.IsMatch) Clock.Scale = Haste;
        }
        if ((Scene.Find("Trainer/Skip") ?? Scene.Find("Result")) is UiNode target) Client.Engine.Tap(target.WorldRect.Center);
        return true;
    }

    /// <summary>Until the game has done what it was asked, and a moment more.</summary>
    private void Wait()
    {
        var since = Clock.Real;
        Client.Hurry(() => Clock.Real > since + Glance && !IsBusy);
        if (Clock.Real - since > 10) Story[^1] += $" WAITED {Clock.Real - since:0}";
    }

    private void Pass(double seconds)
    {
        var end = Clock.Real + seconds;
        Client.Hurry(() => Clock.Real > end);
    }

    private static bool IsBusy => Scene.Find("row/Yes") is null && (UIMessage.Instance is { isShown: true } || UILobby.Instance is { IsWorking: true } or { IsMatching: true } ||
        QXModuleManager.Loading is not { Node.Active: false } || Scene.Find("SplashScreen") is not null);

    [GeneratedRegex("green|amber")]
    private static partial Regex Bright { get; }

    /// <summary>A number before a coin.</summary>
    [GeneratedRegex(@"([\d,]+)(?:</color>)? ?<sprite=(\w+)>")]
    private static partial Regex Price { get; }
}
