namespace Quorvex.Game;

/// <summary>The sign of the player's arena, behind the town's island.</summary>
public sealed class UITownEmblem : Component
{
    /// <summary>Where the small sign of a season's arena stands, and how small it is.</summary>
    [Slot] private System.Numerics.Vector3 m_SeasonIconOffset, m_SeasonIconSize;

    private (int Trophies, bool IsSeason)? shown;

    protected override void OnFrame()
    {
        if (QXClient.Account is not { Trophy: var trophies } account)
            return;
        var isSeason = account.CurrentSeason is [_, ..];
        if (shown == (trophies, isSeason))
            return;
        shown = (trophies, isSeason);
        if (KSArenaConfigDataCenter.Reached(trophies) is not { } arena)
            return;
        // Between seasons nobody is in an arena that begins anew with each.
        var sign = isSeason ? KSArenaPrefabManager.Place(arena, Node, m_SeasonIconOffset, m_SeasonIconSize)
            : KSArenaPrefabManager.Place(KSArenaPrefabManager.IsOfSeasons(trophies) ? KSArenaConfigDataCenter.GetHighestArena() : arena.Arena, Node);
        // A new one is unveiled by the guide, when all greetings are over.
        if (UILobby.Instance is { IsTraining: false } && new GuideTriggerArenaChange().TestTriggered())
            sign?.Node.Active = false;
    }
}
