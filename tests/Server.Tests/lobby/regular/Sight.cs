using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Server.Tests;

/// <summary>What a player sees on the screen, and what of it wants to be touched.</summary>
internal static partial class Sight
{
    public static Node Root => QXModuleManager.Instance!.Node;

    public static IEnumerable<UiNode> Controls => Root.GetAllBelow<Control>().Where(static control => control.IsUsable).Select(static control => (UiNode)control.Node);

    public static IEnumerable<UiNode> Cards => Root.GetAllBelow<UICardSlot>().Where(static slot => slot is { pluggedCard: not null }).Select(static slot => (UiNode)slot.Node);

    public static IEnumerable<UiNode> Chests => Root.GetAllBelow<UIChestItem>()
        .Where(static chest => chest.LockState == UIChestItem.ELockState.FINISHED || (chest.LockState == UIChestItem.ELockState.LOCK && UILobby.Instance?.ChestWindow?.IsCounting == false))
        .Select(static chest => (UiNode)chest.Node);

    public static IEnumerable<UiNode> All<T>() where T : Component => Root.GetAllBelow<T>().Select(static one => (UiNode)one.Node);

    public static IEnumerable<UiNode> Named(string path) => Scene.Find(path) is UiNode node ? [node] : [];

    /// <summary>Something still moves or is asked for, and the player can only wait.</summary>
    public static bool IsBusy => Scene.Find("row/Yes") is null && (UIMessage.Instance is { isShown: true } || UILobby.Instance is { IsWorking: true } or { IsMatching: true } ||
        QXModuleManager.current is QXInitial || QXModuleManager.Loading is not { Node.Active: false } || Scene.Find("SplashScreen") is not null);

    /// <summary>Tells whether the screen has changed, but for numbers, which may run by themselves.</summary>
    public static int Impression
    {
        get
        {
            var all = new HashCode();
            all.Add(TextInput.Focused is null); // a button can ask for words
            foreach (var control in Root.GetAllBelow<Control>())
                all.Add((control.IsUsable, control is Toggle { IsOn: true }, Vector2.Round(((UiNode)control.Node).WorldRect.Center / 8)));
            foreach (var label in Root.GetAllBelow<Label>())
                foreach (var letter in label.Text)
                    if (!char.IsDigit(letter)) all.Add(letter);
            return all.ToHashCode();
        }
    }

    /// <summary>What is bright, or has a badge, wants to be touched.</summary>
    public static bool IsCalling(UiNode node) => (Bright.IsMatch(node.Get<Control>()!.Look) || node.GetBelow<UIBadge>() is not null) && node.Name != "Battle" &&
        IsWorthIt(string.Concat(node.GetAllBelow<Label>().Select(static label => label.Text)), isImprovement: node.Name is "Upgrade" or "Synthesize");

    /// <summary>The card can be improved, and paid for.</summary>
    public static bool IsRipe(UICard? card) => card is { CanEvolute: true } && card.Evolution!.Gold <= QXClient.Account!.Gold;

    /// <summary>Also what he can scroll to.</summary>
    public static bool CanSee(UiNode node) => Engine.IsInReach(node) || (node.GetAbove<ScrollView>() is { } view && Engine.IsInReach((UiNode)view.Node));

    /// <summary>Where it stands, and what it says.</summary>
    public static string KeyOf(UiNode node)
    {
        var around = node.GetAbove<UIMessage>()?.Node ?? UIWindowManager.TopWindow?.Node;
        return $"{around?.Name} {around?.GetBelow<Label>()?.Text} {node.Parent?.Name}/{node.Name} {node.GetBelow<Label>()?.Text} {node.Get<UICardSlot>()?.pluggedCard?.entityData}";
    }

    /// <summary>He pays no money, and saves his diamonds. While cards wait for gold, he buys nothing else with it.</summary>
    private static bool IsWorthIt(string text, bool isImprovement)
    {
        var price = ButtonWalk.Price.Match(text);
        if (!price.Success) return !text.Contains('$', StringComparison.Ordinal);
        var account = QXClient.Account!;
        var purse = price.Groups[2].Value is not ("0" or "gold") ? account.Diamond / 10
            : isImprovement ? account.Gold
            : UICardPage.Instance!.Cards.Any(static card => card.CanEvolute) ? 0 : account.Gold / 2;
        return int.Parse(price.Groups[1].Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture) <= purse;
    }

    [GeneratedRegex("green|amber")]
    private static partial Regex Bright { get; }
}
