namespace Quorvex.Game;

/// <summary>A question that a script asks. It changes nothing, and what is missing answers it with no.</summary>
public abstract class GuideTrigger : DataAsset
{
    public abstract bool TestTriggered();
}

/// <summary>All of them hold.</summary>
public sealed class GuideTriggerAND : GuideTrigger
{
    public GuideTrigger[] Triggers = [];

    public override bool TestTriggered() => Array.TrueForAll(Triggers, static trigger => trigger.TestTriggered());
}

/// <summary>One of them holds.</summary>
public sealed class GuideTriggerOR : GuideTrigger
{
    public GuideTrigger[] Triggers = [];

    public override bool TestTriggered() => Array.Exists(Triggers, static trigger => trigger.TestTriggered());
}

/// <summary>The player's trophies have brought him into another arena since his last match began.</summary>
public sealed class GuideTriggerArenaChange : GuideTrigger
{
    public override bool TestTriggered() => LastArena.Value is { } last
        && QXClient.Account is { } account && KSArenaConfigDataCenter.GetArena(account.Trophy) != last;
}

/// <summary>One of the town's slots holds a kind of chest.</summary>
public sealed class GuideTriggerChest : GuideTrigger
{
    /// <summary>0 for any kind that can be unlocked.</summary>
    public int ChestID;

    /// <summary>Only if its countdown can be started now.</summary>
    public bool CanUnlock;

    public override bool TestTriggered() => UILobby.Instance?.ChestWindow is { } chests &&
        (CanUnlock ? chests.FindLocked(ChestID) is not null && !chests.IsCounting : chests.GetChest(ChestID) is not null);
}
