using System.Diagnostics;
using System.Text;

namespace Server.Tests;

/// <summary>Opens the windows about players, one after the other, and taps each of their buttons: every one does something.</summary>
public sealed class EveryButtonTests(RunningServer server)
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private static readonly string[] Groups = ["Owls", "Moths"];

    private static readonly (string Name, Action<UILobby> Open)[] Screens =
    [
        ("tasks", static lobby => lobby.ShowActivity()),
        ("friends", static lobby => lobby.ShowFriends()),
        ("invited friends", static lobby => lobby.ShowRecommend()),
        ("mail", static lobby => lobby.ShowMailWindow()),
        ("code", static lobby => lobby.ShowRedeemCodeWindow()),
        ("profile", static lobby => lobby.ShowOwnProfile()),
        ("name", static lobby => lobby.ShowRenameWindow()),
        ("ranking", static lobby => lobby.ShowLeaderboard()),
        ("replays", static lobby => lobby.ShowReview()),
        ("news", static lobby => lobby.ShowNews()),
        ("settings", static lobby => lobby.ShowSettingWindow()),
        ("league", static lobby => lobby.ShowLeagueCreateWindow()),
        ("groups", static lobby => lobby.ShowLeagueEditGroupNames(Groups, static _ => { })),
    ];

    private readonly List<string> dead = [];

    [Fact]
    public void Every_button_does_something()
    {
        string device;
        using (var client = Client.InLobby(server))
        {
            device = client.Device;
            client.Rewrite(static account => (account.Trophy, account.HighestTrophy, account.Tickets) = (600, 600, 100));
        }
        using var gamer = new Gamer(server, device: device, hasServices: true);
        using var complaints = new Complaints(LogLevel.Error);
        foreach (var (name, open) in Screens)
            TapAll(gamer, name, () => gamer.Open<UIGenericWindow>(() => open(UILobby.Instance!)));
        TapAll(gamer, "leagues", static () => UILobby.Instance!.GotoPage("League"));
        var leagues = QXClient.QueryRecommendedLeague();
        gamer.Client.Succeed(leagues);
        gamer.Client.Succeed(QXClient.JoinLeague(leagues.data!.First(static league => league.View.HasBegan).View.LeagueID, 0, ""));
        UILeaguePage.Instance!.Refresh();
        TapAll(gamer, "own league", static () => UILobby.Instance!.GotoPage("League"));
        Assert.Empty(dead);
        Assert.Null(complaints.First);
    }

    private void TapAll(Gamer gamer, string screen, Action open)
    {
        var known = new HashSet<string>();
        while (true)
        {
            open();
            Settle(gamer);
            if (Buttons.FirstOrDefault(button => known.Add(KeyOf(button))) is not { } button) break;
            // A search for nothing finds what is there already.
            if (UIWindowManager.Count == 0)
                foreach (var input in Top.GetAllBelow<TextInput>())
                    input.Text = "hoot";
            var before = Look();
            gamer.Client.Engine.Tap(button.WorldRect.Center);
            for (var watch = Stopwatch.StartNew(); Look() == before; Step(gamer))
                if (watch.Elapsed > Patience)
                {
                    dead.Add($"{screen}: {KeyOf(button)}");
                    break;
                }
            GoBack(gamer);
        }
        GoBack(gamer);
    }

    /// <summary>What can be tapped on top. Of a list's rows that do the same only one counts.</summary>
    private static IEnumerable<UiNode> Buttons => Top.GetAllBelow<Control>()
        .Where(static control => control is Button or Toggle { IsOn: false } && control.IsUsable && Engine.IsInReach((UiNode)control.Node)).Select(static control => (UiNode)control.Node);

    private static Node Top => UIWindowManager.TopWindow?.Node ?? UILobby.Instance!.CurrentPage;

    private static string KeyOf(Node button)
    {
        var isRow = button.GetAbove<RecyclingList>() is not null && button.GetBelow<Image>() is not null && button.GetAllBelow<Label>().Count > 1;
        return isRow ? $"a row of {button.GetAbove<RecyclingList>()!.Node.Name}"
            : $"{button.Parent?.Name}/{button.Name} {button.Get<Control>()!.Look} {button.Get<ControlIcon>()?.Sprite} {button.GetBelow<Label>()?.Text.Trim("0123456789, ".ToCharArray())}";
    }

    /// <summary>What a player sees, but for clocks and for what others do.</summary>
    private static string Look()
    {
        var text = new StringBuilder($"{QXModuleManager.current?.GetType().Name} {UIWindowManager.Count} {Platform.Clipboard}");
        if (QXModuleManager.current is not UILobby) return text.ToString();
        Add(Top, text);
        if (UIMessage.Instance is { } box) Add(box.Node, text);
        return text.ToString();
    }

    private static void Add(Node node, StringBuilder text)
    {
        if (!node.Active || node.Get<UICountdown>() is not null) return;
        text.Append(node.Name).Append(node.Get<Label>()?.Text).Append(node.Get<Toggle>()?.IsOn);
        if (node.Components.Any(static component => component is IPlayerRow)) return;
        foreach (var child in node.Children)
            Add(child, text);
    }

    private static void Step(Gamer gamer)
    {
        gamer.Client.Skip(0.05);
        gamer.Client.Engine.Step();
        Thread.Sleep(1);
    }

    /// <summary>Until nothing moves any more, and all answers are here.</summary>
    private static void Settle(Gamer gamer)
    {
        var (seen, quiet) = ("", 0);
        gamer.Client.Until(() =>
        {
            gamer.Client.Skip(0.1);
            var now = Look();
            quiet = now == seen && UILobby.Instance is { IsWorking: false } ? quiet + 1 : 0;
            seen = now;
            return quiet > 15;
        });
    }

    /// <summary>To the town, whatever the button has begun.</summary>
    private static void GoBack(Gamer gamer) => gamer.Client.Hurry(() =>
    {
        if (QXModuleManager.current is QXBattle { Sim: not null } battle && QXModuleManager.Loading is { Node.Active: false }) battle.LeaveResult();
        if (QXModuleManager.current is not UILobby || QXModuleManager.Loading is not { Node.Active: false }) return false;
        if (UIMessage.Instance is { isShown: true } && Scene.Find("row/No") is { IsActive: true }) gamer.Client.Engine.Tap("row/No");
        else gamer.Agree();
        UIWindowManager.TopWindow?.Close();
        return UIWindowManager.Count == 0 && UIMessage.Instance is not { isShown: true } && UILobby.Instance is { IsWorking: false, IsMatching: false };
    });
}
