namespace Quorvex.Game;

public static partial class KSGameTools
{
    /// <summary>The line that tells what a chest holds at least; empty where it promises nothing.</summary>
    public static string ContainsAtLeast(int chestID)
    {
        var chest = KSChestConfigDataCenter.GetChestConfig(chestID);
        return Promise(KSGlobalString.INCLUDE_LENGENDARY, chest.Legendary)
            + Promise(KSGlobalString.INCLUDE_EPIC, chest.Epic)
            + Promise(KSGlobalString.INCLUDE_RARE, chest.Rare)
            + Promise(KSGlobalString.INCLUDE_MATERIAL, chest.Material);

        static string Promise(int text, int count) => count > 0 ? QXLocalization.Get(text, count) : "";
    }

    /// <summary>Whether a chest promises pieces of a card or of a star sign.</summary>
    public static bool IsZodiacChip(int chestID) => KSChestConfigDataCenter.GetChestExtends(chestID) is { IsChip: true } or { IsZodiac: true };

    /// <summary>How many of something there are, or from how many to how many.</summary>
    public static string Count2String(int from, int to) => from == to ? Count2String(from)
        : QXLocalization.Get(KSGlobalString.LOGIN_REWARD_RANGEGETS, from, to);

    public static string Count2String(int count) => QXLocalization.Get(KSGlobalString.LOGIN_REWARD_NUMGETS, count);

    /// <summary>The picture of a kind of chest.</summary>
    public static Sprite? Chest2Sprite(int chestType) => KSSpriteManager.GetSprite($"Chest{chestType}");

    /// <summary>Puts a chest of a kind into a node.</summary>
    public static Node? Chest2Instance(int chestType, Node parent)
    {
        var chest = ResourceBundle.Load<ChestPrefab>("chest/Chest")?.Instantiate(parent);
        chest?.ChestType = chestType;
        return chest?.Node;
    }

    /// <summary>The chest of a kind in a node, which is made where there is none.</summary>
    /// <param name="chestType">The kind.</param>
    /// <param name="parent">Holds chests, switched on or off.</param>
    /// <param name="manageActivity">Shows this one and no other.</param>
    public static Node? GetChestObject(int chestType, Node parent, bool manageActivity)
    {
        Node? found = null;
        foreach (var chest in parent.GetAllBelow<ChestPrefab>(inactive: true))
        {
            if (chest.ChestType == chestType)
                found ??= chest.Node;
            if (manageActivity)
                chest.Node.Active = chest.Node == found;
        }
        return found ?? Chest2Instance(chestType, parent);
    }
}
