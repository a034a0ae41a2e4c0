namespace Quorvex.Game;

/// <summary>The way up through the arenas, and what is in their chests.</summary>
public sealed partial class UILobby
{
    public void ShowArenaInfo() => DoWork(Open<UIArenaInfoWindow>(static window => window.Show()));

    /// <param name="arena">The number of its record.</param>
    public void ShowArenaChestInfo(int arena) => DoWork(Open<UIArenaChestInfoWindow>(window => window.Show(arena)));

    /// <summary>Tells beside an element what a chest holds. Without a chest nothing happens.</summary>
    public void PopupArenaChestInfo(UiNode tagTo, AutoGen.ChestConfig? chestConfig, Sprite? overrideChestSprite = null)
    {
        if (chestConfig is null)
            return;
        DoWork(Open<UIArenaChestPopupWindow>(window =>
        {
            window.Show(tagTo, chestConfig);
            if (overrideChestSprite is not null)
                window.ResetImage(overrideChestSprite);
        }));
    }
}
