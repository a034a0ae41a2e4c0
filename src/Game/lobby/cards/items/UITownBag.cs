namespace Quorvex.Game;

/// <summary>The town's column with the bag, which is there as soon as the player has something to put into it.</summary>
public sealed class UITownBag : Component
{
    [Slot] private Node m_BagButton;

    protected override void OnCreate() => this.Follow(() => m_BagButton.Active = QXClient.Account is { ItemBackpack.Length: > 0 });
}
