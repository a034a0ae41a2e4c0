using System.Globalization;
using System.Text.RegularExpressions;

namespace Server.Tests;

/// <summary>
/// Tries every button of a page or window. What can be tapped has to do something that one sees, Escape has to lead back from it, and
/// two quick taps must neither ask the server for it twice nor cost more than the button says.
/// </summary>
internal sealed partial class ButtonWalk : IDisposable
{
    /// <summary>What only looks something up may do so again.</summary>
    private static readonly HashSet<short> LookUps = [.. NetworkDefinition.Rows(typeof(Up))
        .Where(static row => (row.Name.Contains("Get", StringComparison.Ordinal) || row.Name.Contains("Query", StringComparison.Ordinal)
                || row.Name.EndsWith("Info", StringComparison.Ordinal))
            && !row.Name.EndsWith("Reward", StringComparison.Ordinal))
        .Select(static row => row.Operation.Number)];

    internal static readonly HashSet<short> Requests = [.. NetworkDefinition.Rows(typeof(Up)).Select(static row => row.Operation.Number)];

    private readonly Gamer gamer;
    private readonly List<(short Number, int Length)> sent = [];
    private Action open = static () => { };
    private string start = "", last = "";

    public ButtonWalk(Gamer gamer)
    {
        this.gamer = gamer;
        CNetworkManager.Instance.Net.Trace += Hear;
    }

    public List<string> Faults { get; } = [];

    /// <summary>Goes on to all windows that are opened by a button of the page, or of each other.</summary>
    public void Explore(string page)
    {
        (start, open) = (page, () => UILobby.Instance!.GotoPage(page));
        var screens = new HashSet<string> { "" };
        var ways = new Queue<string[]>([[]]);
        while (ways.TryDequeue(out var way))
            TryAll(way, name =>
            {
                if (UIMessage.Instance is { isShown: false } && !IsLasting && screens.Add(Screen)) ways.Enqueue([.. way, name]);
            });
    }

    /// <summary>Tries only the page itself.</summary>
    public void TryPage(string name, string page)
    {
        (start, open) = (name, () => UILobby.Instance!.GotoPage(page));
        TryAll([], static _ => { });
    }

    /// <summary>Tries only the window that something opens.</summary>
    /// <param name="name">Tells in a fault where it was.</param>
    /// <param name="show">Gets the lobby of that moment: some buttons leave it and come back to a new one.</param>
    public void TryWindow(string name, Action<UILobby> show)
    {
        (start, open) = (name, () => gamer.Open<UIGenericWindow>(() => show(UILobby.Instance!)));
        TryAll([], static _ => { });
    }

    public void Dispose() => CNetworkManager.Instance.Net.Trace -= Hear;

    private void Hear(short number, int length)
    {
        if (Requests.Contains(number))
            lock (sent) sent.Add((number, length));
    }

    private void TryAll(string[] way, Action<string> then)
    {
        var tried = new HashSet<string>();
        while (Go(way) && Find(button => !tried.Contains(PathOf(button))) is { } button)
        {
            var name = PathOf(button);
            tried.Add(name);
            last = string.Join(" > ", [start, .. way, name]);
            Try(button);
            then(name);
        }
    }

    private void Try(Control button)
    {
        var (price, purse) = (PriceOf(button.Node), Purse);
        var place = ((UiNode)button.Node).WorldRect.Center;
        var (earlier, polls) = (Look(), Pause());
        var before = Look();
        HashSet<string> first = [];
        gamer.Client.AtOnce(() =>
        {
            gamer.Client.Engine.Tap(place);
            first = Look();
            gamer.Client.Skip(0.1);
            gamer.Client.Engine.Tap(place);
        });
        var heard = Pause();
        var asked = heard.FindAll(request => !polls.Contains(request));
        var after = Look();

        // What also moves by itself tells nothing; a search may find what is there already, and ask what the page has just asked by itself.
        earlier.SymmetricExceptWith(before);
        first.SymmetricExceptWith(before);
        after.SymmetricExceptWith(before);
        if (!first.Union(after).Except(earlier).Any() && purse.SequenceEqual(Purse) && !heard.Exists(static request => LookUps.Contains(request.Number))) Faults.Add($"{last} does nothing");
        foreach (var twice in asked.GroupBy(static request => request).Where(static group => group.Count() > 1 && !LookUps.Contains(group.Key.Number)))
            Faults.Add($"{last} asks {twice.Key.Number} {twice.Count()} times");
        if (purse.Zip(Purse).Any(pair => pair.First - pair.Second > price)) Faults.Add($"{last} costs more than {price}: {string.Join(' ', purse)} became {string.Join(' ', Purse)}");
    }

    private static string Screen => QXModuleManager.current is UILobby ? UIWindowManager.TopWindow?.Node.Name ?? "" : "";

    /// <summary>A search, which has to be given up before it finds somebody.</summary>
    private static bool IsLasting => UIWindowManager.TopWindow is { style: WindowStyles.Master };

    private static bool IsInLobby => QXModuleManager.current is UILobby && QXModuleManager.Loading is { Node.Active: false };

    /// <summary>Nothing is under way, or it waits for the player. A box without a button goes by itself.</summary>
    private static bool IsIdle => UIMessage.Instance is { isShown: true } ? Scene.Find("row/Yes") is { IsActive: true }
        : IsLasting || UILobby.Instance is not { } lobby || (lobby is { IsAsking: false } && lobby.DoWork(Array.Empty<object>().GetEnumerator()));

    /// <summary>From wherever the last tap has led, back to the page and along the taps to a window.</summary>
    private bool Go(string[] way)
    {
        for (Escape(); !IsInLobby; Escape())
        {
            QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.LOBBY);
            gamer.EnterLobby();
        }
        open();
        Pause();
        foreach (var step in way)
        {
            if (Find(button => PathOf(button) == step) is not { } button) return false;
            gamer.Client.Engine.Tap(((UiNode)button.Node).WorldRect.Center);
            Pause();
        }
        return true;
    }

    /// <summary>Escape leads out of everything but a search, which has a button for that.</summary>
    private void Escape()
    {
        const int enough = 12;
        for (var press = 0; IsInLobby && (UIMessage.Instance is { isShown: true } || UIWindowManager.Count > 0 || UILobby.Instance is { IsRevealing: true }); press++)
        {
            if (press == enough) Faults.Add($"Escape does not lead out of {Screen} {(UIMessage.Instance is { isShown: true } box ? box.Node.GetBelow<Label>()?.Text : "")} after {last}");
            if (IsLasting || press >= enough) UIWindowManager.TopWindow?.Close();
            gamer.Client.Engine.Key(Key.Back);
            Pause();
        }
    }

    /// <summary>Lets a second pass, and what is under way end, and tells what was asked meanwhile.</summary>
    private List<(short Number, int Length)> Pause()
    {
        gamer.Rest();
        gamer.Client.Until(static () => IsIdle);
        if (!IsLasting) gamer.Rest();
        lock (sent)
        {
            var list = sent.ToList();
            sent.Clear();
            return list;
        }
    }

    /// <summary>Something that takes taps, if need be after scrolling there. A tab that is chosen has nothing more to do.</summary>
    private Control? Find(Func<Control, bool> isWanted)
    {
        foreach (var control in QXModuleManager.Instance!.Node.GetAllBelow<Control>())
        {
            if (control is not (Button or Toggle { IsOn: false } or Toggle { Group: null }) || !control.IsUsable || !isWanted(control)) continue;
            var node = (UiNode)control.Node;
            if (Engine.IsInReach(node)) return control;
            if (node.GetAbove<ScrollView>() is not { } view) continue;
            view.Show(node, new(20));
            gamer.Client.Engine.Step();
            if (Engine.IsInReach(node)) return control;
        }
        return null;
    }

    /// <summary>What a player sees, but for numbers, which may run by themselves; only he changes those of steppers.</summary>
    private static HashSet<string> Look()
    {
        var root = QXModuleManager.Instance!.Node;
        var seen = new HashSet<string> { $"{QXModuleManager.current?.Node.Name} {Screen} {Platform.Clipboard}" };
        foreach (var control in root.GetAllBelow<Control>())
            seen.Add($"{PathOf(control)} {control.IsUsable} {control is Toggle { IsOn: true }} {((UiNode)control.Node).WorldRect.Center / 8:0}");
        foreach (var label in root.GetAllBelow<Label>())
            seen.Add($"{PathOf(label)} {string.Concat(label.Text.Where(static letter => !char.IsDigit(letter)))}");
        foreach (var stepper in root.GetAllBelow<UIStepper>())
            seen.Add($"{PathOf(stepper)} {stepper.Value}");
        return seen;
    }

    /// <summary>Rows of a list are alike; what has no name of its own is told apart by its place.</summary>
    private static string PathOf(Component component)
    {
        var path = "";
        for (var node = component.Node; node?.Parent is { Name: not ("Pages" or "Windows") }; node = node.Parent)
            path = (char.IsLower(node.Name[0]) ? $"{node.Name}{node.Index}" : node.Name) + (path.Length > 0 ? "/" : "") + path;
        return path;
    }

    private static int[] Purse => QXClient.Account is { } me ? [me.Gold, me.Diamond, me.Tickets] : [];

    private static int PriceOf(Node button) => button.GetAllBelow<Label>().Select(static label => Price.Match(label.Text)).FirstOrDefault(static match => match.Success) is { } price
        ? int.Parse(price.Groups[1].Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture) : 0;

    /// <summary>A number before a coin.</summary>
    [GeneratedRegex(@"([\d,]+)(?:</color>)? ?<sprite=(\w+)>")]
    internal static partial Regex Price { get; }
}
