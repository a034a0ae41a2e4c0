using System.Collections;

namespace Quorvex.Game;

/// <summary>What the player has in his bag, and what is made of it.</summary>
public sealed partial class UILobby
{
    public void ShowItemBackpackWindow() => DoWork(Open<UIBackpackItemsPage>("ITEMS_WINDOW", static window => window.Show()));

    public void ShowItemInfoWindow(int itemAssetID, IGenericWindowHandler? handler = null) => DoWork(Open<UIItemInfoWindow>("ITEMINFO_WINDOW", window =>
    {
        window.Assign(itemAssetID);
        window.Show(handler);
    }));

    public void ShowSynthesizeWindow(SynthRecipe recipe, IGenericWindowHandler handler) =>
        DoWork(Open<UIQuickSynthWindow>("SYNTHESIZE_WINDOW", window => window.Show(recipe, handler)));

    /// <summary>Makes all that a plan says.</summary>
    /// <param name="recipe">The plan.</param>
    /// <param name="onFinished">Called also when it has failed.</param>
    /// <returns>False when it cannot begin now.</returns>
    public bool Synthesize(SynthRecipe recipe, Action? onFinished) => DoWork(Do_Synthesize(recipe.ToEvent(), onFinished));

    /// <summary>The bag shows what is left, if it is open.</summary>
    internal static void RefreshBackpack()
    {
        if (UIWindowManager.FindWindow<UIBackpackItemsPage>("ITEMS_WINDOW") is { isShown: true } bag)
            bag.Refresh();
    }

    private IEnumerator Do_Synthesize(SynthEvent order, Action? onFinished)
    {
        var ask = Ask(() => QXClient.Synthesis(order));
        yield return ask;
        if (ask.isError)
            ShowError(ClientErrors.Synthesize);
        RefreshUserInfo();
        RefreshBackpack();
        QXNotification.Refresh(ENotifyID.Material);
        onFinished?.Invoke();
    }
}
