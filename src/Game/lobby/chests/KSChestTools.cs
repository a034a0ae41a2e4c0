using AutoGen;

namespace Quorvex.Game;

/// <summary>For developers who work on the chests.</summary>
public static class KSChestTools
{
    private const int MadeHere = -1;

    /// <summary>Shows one chest of this type in the player's slots. The server does not know of it.</summary>
    public static void Gain(int type)
    {
        if (QXClient.Account is not { } account)
        {
            Log.Error("The tool can only be used after the user login.");
            return;
        }
        if (ChestEntity.Resolve(MadeHere) is not { } chest)
        {
            Log.Error("fail to create chest entity in runtime.");
            return;
        }
        var kinds = CoreObjectProxyManager.Instance.getStaticCoreObjects<ChestConfig>();
        chest.Template = kinds.FirstOrDefault(kind => kind.Arena == 1 && kind.Type == type)?.SerialNumber ?? 0;
        chest.UnlockDate = 0;
        account.ChestList = [chest.ID];
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_CHEST_SLOT, ""); // it arrives anew
    }
}
