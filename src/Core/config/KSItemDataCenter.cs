namespace Quorvex;

/// <summary>Answers what items are made of, and which of them the player holds.</summary>
public static class KSItemDataCenter
{
    /// <summary>An item, or what items are made into, with the item that it is made of.</summary>
    public sealed class CItemConfig(CoreObjectProxy record)
    {
        public CoreObjectProxy Object { get; } = record;
        public AutoGen.Item? SynthesizeFromObject { get; internal set; }
    }

    /// <summary>By number alone: items and cards never share one.</summary>
    private static readonly SheetTable<Dictionary<int, CItemConfig>> itemConfigs = new(() =>
    {
        var items = CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.Item>().ToList();
        var configs = items.ToDictionary(item => item.SerialNumber, item => new CItemConfig(item));
        foreach (var item in items)
        {
            if (CoreObjectProxyManager.Instance.getCoreObject(CoreID.FromCombined(item.SynthesisTarget)) is not { } target) continue;
            if (!configs.TryGetValue(target.SerialNumber, out var config)) configs.Add(target.SerialNumber, config = new(target));
            config.SynthesizeFromObject = item;
        }
        return configs;
    });

    public static IReadOnlyDictionary<int, CItemConfig> ItemConfigs => itemConfigs.Value;

    public static void Reset() => itemConfigs.Reset();

    public static CItemConfig? GetConfig(int assetID) => itemConfigs.Value.GetValueOrDefault(assetID);

    /// <summary>The player's own record of an item.</summary>
    public static AutoGen.ItemEntity? GetHoldItem(int assetID) => GetHoldItem(assetID, Lookups.Account);
    public static AutoGen.ItemEntity? GetHoldItem(int assetID, AutoGen.Account? account)
    {
        foreach (var id in account?.ItemBackpack ?? [])
        {
            var held = AutoGen.ItemEntity.Resolve(id.ID);
            if (held is null) Log.ErrorOnce($"{id} not exists in database");
            else if (held.Template == assetID) return held;
        }
        return null;
    }
}
