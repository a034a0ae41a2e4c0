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

    internal static UIArenaPrefab? Add(int arena, Node parent)
    {
        var sign = ResourceBundle.Load<UIArenaPrefab>("arena/Emblem")?.Instantiate(parent);
        sign?.Arena = arena;
        return sign;
    }
}
