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
        KSArenaPrefabManager.Place(KSArenaConfigDataCenter.GetArena(trophies), Node);
    }
}
