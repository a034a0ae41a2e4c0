namespace Quorvex.Game;

/// <summary>A chest that comes by itself, behind its button in the town. Before it is ready, a tap tells what it will hold.</summary>
public abstract class UIGiftChest(int type, EChestUnlockMode way) : Component
{
    [Slot] protected Label _Time, m_Count;
    [Slot] protected UICountdown m_Clock;
    [Slot] private Animator _PlayAnimator;
    [Slot] private ChestPrefab m_Chest;

    public bool HasReward { get; private set; }

    public abstract void Assign();

    public virtual void OnGUIClick()
    {
        if (HasReward)
            UILobby.Instance?.OpenChest(0, way);
        else if (KSChestConfigDataCenter.GetArenaChestConfig(type) is { } chest)
            UILobby.Instance?.PopupArenaChestInfo((UiNode)Node, chest);
    }

    protected override void OnPrepare()
    {
        m_Chest.ChestType = type;
        this.Follow(Assign);
    }

    /// <param name="ready">So many chests can be opened.</param>
    protected void Turn(int ready)
    {
        m_Chest.IsOpen = HasReward = ready > 0;
        _PlayAnimator.Set("Status", ready);
    }
}
