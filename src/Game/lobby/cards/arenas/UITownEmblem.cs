namespace Quorvex.Game;

/// <summary>The sign of the player's arena, behind the town's island.</summary>
public sealed class UITownEmblem : Component
{
    private int? shown;

    protected override void OnFrame()
    {
        if (QXClient.Account is not { Trophy: var trophies } || shown == trophies)
            return;
        shown = trophies;
        if (KSArenaConfigDataCenter.Reached(trophies) is not { } arena)
            return;
        var sign = KSArenaPrefabManager.Place(arena.Arena, Node);
        // A new one is unveiled by the guide, when all greetings are over.
        if (UILobby.Instance is { IsTraining: false } && new GuideTriggerArenaChange().TestTriggered())
            sign?.Node.Active = false;
    }
}
