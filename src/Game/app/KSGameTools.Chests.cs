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

        static string Promise(int text, int count) =>
            count > 0 ? Text.Format(QXLocalization.Get(text), count) : "";
    }

    /// <summary>Whether a chest promises pieces of a card or of a star sign.</summary>
    public static bool IsZodiacChip(int chestID) => KSChestConfigDataCenter.GetChestExtends(chestID) is { IsChip: true } or { IsZodiac: true };
}
