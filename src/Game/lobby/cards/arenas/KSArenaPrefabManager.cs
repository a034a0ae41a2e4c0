namespace Quorvex.Game;

/// <summary>Puts the signs of arenas where they are seen.</summary>
public static class KSArenaPrefabManager
{
    /// <summary>The sign of an arena in the middle of a node, in place of the one that was there.</summary>
    public static UIArenaPrefab? Place(int arena, Node parent)
    {
        foreach (var old in parent.GetAllBelow<UIArenaPrefab>(inactive: true))
            old.Node.Destroy();
        return Add(arena, parent);
    }

    /// <summary>The same for an arena that begins anew with each season: it is a small sign beside that of the highest one.</summary>
    /// <returns>The large one.</returns>
    public static UIArenaPrefab? Place(AutoGen.ArenaConfig arena, Node parent, Vector3 smallPlace, Vector3 smallSize)
    {
        if (arena.ResetTrophy == -1)
            return Place(arena.Arena, parent);
        var highest = Place(KSArenaConfigDataCenter.GetHighestArena(), parent);
        if (Add(arena.Arena, parent) is { } small)
            (((UiNode)small.Node).Position, small.Node.LocalScale) = (smallPlace, smallSize);
        return highest;
    }

    /// <summary>That of a player's arena, as large as its place.</summary>
    public static void Fit(int trophies, Node place)
    {
        var arena = KSArenaConfigDataCenter.GetArena(trophies);
        if (place.GetBelow<UIArenaPrefab>() is { } known)
        {
            known.Arena = arena; // a list that moves fills its rows again and again
            return;
        }
        var sign = Place(arena, place);
        sign?.Node.LocalScale = new(((UiNode)place).Size.X / ((UiNode)sign.Node).Size.X);
    }

    /// <summary>The same for a place that stays empty for players who are not high enough for seasons.</summary>
    public static void FitSeason(int trophies, Node place)
    {
        place.Active = QXClient.Account?.CurrentSeason is [_, ..] && IsOfSeasons(trophies);
        if (place.Active)
            Fit(trophies, place);
    }

    /// <summary>Only those high up take part in seasons.</summary>
    public static bool IsOfSeasons(int trophies) => KSArenaConfigDataCenter.GetResetTrophy(trophies) != -1;

    private static UIArenaPrefab? Add(int arena, Node parent)
    {
        var sign = ResourceBundle.Load<UIArenaPrefab>("arena/Emblem")?.Instantiate(parent);
        sign?.Arena = arena;
        return sign;
    }
}
