namespace Quorvex.Game;

/// <summary>What the player has in his bag, and what is made of it.</summary>
public sealed partial class UILobby
{
    public void ShowItemBackpackWindow() => DoWork(Open<UIBackpackItemsPage>(static window => window.Show()));

    public void ShowItemInfoWindow(int itemAssetID) => DoWork(Open<UIItemInfoWindow>(window =>
    {
        window.Assign(itemAssetID);
        window.Show();
    }));

    public void ShowSynthesizeWindow(SynthRecipe recipe) => DoWork(Open<UIQuickSynthWindow>(window => window.Show(recipe)));

    /// <param name="recipe">All of it is made.</param>
    /// <param name="onEnd">Called when it is made, and also when the server says no.</param>
    /// <returns>False when it cannot begin now.</returns>
    public bool Synthesize(SynthRecipe recipe, Action? onEnd = null) => DoWork(Do_Synthesize(recipe.ToEvent(), onEnd));

    /// <summary>Makes so many of what an item becomes.</summary>
    /// <param name="source">The item.</param>
    /// <param name="count">How many are made.</param>
    /// <param name="onMade">Called when they are there.</param>
    /// <returns>False when it cannot begin now.</returns>
    public bool Synthesize(AutoGen.Item source, int count, Action? onMade) => DoWork(Do_Synthesize(source, count, onMade));

    /// <param name="item">What the player has.</param>
    /// <param name="count">So many are sold.</param>
    /// <param name="onSold">Called when they are gone.</param>
    /// <returns>False when it cannot begin now.</returns>
    public bool Sell(AutoGen.Item item, int count, Action? onSold)
    {
        var held = UIItemInfoWindow.TryGetEntityID(item.ID) ?? CoreID.Empty;
        return DoWork(() => QXClient.Sale(new() { [held] = count }), ClientErrors.Sale, onSold);
    }

    private static IEnumerator Do_Synthesize(SynthEvent order, Action? onEnd)
    {
        yield return Request(() => QXClient.Synthesis(order), ClientErrors.Synthesize);
        onEnd?.Invoke();
    }

    private static IEnumerator Do_Synthesize(AutoGen.Item source, int count, Action? onMade)
    {
        var target = CoreID.FromCombined(source.SynthesisTarget);
        var order = new SynthEvent
        {
            EntityIDs = [UIItemInfoWindow.TryGetEntityID(source.ID) ?? CoreID.Empty, UIItemInfoWindow.TryGetEntityID(target) ?? CoreID.Empty],
            Operators = [new() { IndexOfSource = 0, IndexOfTarget = 1, NumTarget = count }],
        };
        var ask = Ask(() => QXClient.Synthesis(order));
        yield return ask;
        if (ask.IsRefused(ClientErrors.Synthesize))
            yield break;
        onMade?.Invoke();
        if (UIShowSynthesizeWindow.IsWorthy(target))
            yield return Open<UIShowSynthesizeWindow>(window => window.Show(target));
    }
}
