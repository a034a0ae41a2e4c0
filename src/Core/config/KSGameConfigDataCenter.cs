/*
 * Gives the rest of the game one GameConfig record, looked up afresh at each access.
 */
namespace Quorvex;

public static class KSGameConfigDataCenter
{
    /// <summary>The active record of the game's tuning values.</summary>
    public static AutoGen.GameConfig GConfig
    {
        get
        {
            // An ID of 0 means that none is chosen. An ID that resolves to nothing is logged, and
            // the default record is used instead.
            if (Lookups.GameConfigID is not 0 and var id)
            {
                if (AutoGen.GameConfig.Resolve(id) is { } active) return active;
                Log.ErrorOnce($"[KSGameConfigDataCenter::GConfig] game config not found, id:{id}");
            }
            return CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>()
                ?? throw new InvalidOperationException("the game's configuration was asked for before the data sheet was loaded");
        }
    }
}
