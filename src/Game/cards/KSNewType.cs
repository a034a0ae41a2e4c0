namespace Quorvex.Game;

/// <summary>
/// Remembers how many of each card and item the player had before the last chest, and which of them he has not looked at yet.
/// It names them by their entities, and stands on the lobby's own node.
/// </summary>
public sealed class KSNewType : Component
{
    private const string newItem = "NewItem:";
    private const int New = 0, Seen = 1;

    private static readonly Dictionary<CoreID, int> _InBackpack = [];

    [Only] public static KSNewType? Instance { get; private set; }

    /// <summary>Counts what the player has now.</summary>
    public void RefreshCountInBackpack()
    {
        foreach (var id in QXClient.Account?.CardBackpack ?? [])
            _InBackpack[id] = AutoGen.CardEntity.Resolve(id.ID)?.Count ?? 0;
        foreach (var id in QXClient.Account?.ItemBackpack ?? [])
            _InBackpack[id] = AutoGen.ItemEntity.Resolve(id.ID)?.Count ?? 0;
        if (Prefs.Has(KSGlobalDefine.PLAYERPREFS_NEW_TYPE_STARTED))
            return;
        // What he has at his first start on this device is not news.
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_NEW_TYPE_STARTED, 0);
        foreach (var id in _InBackpack.Keys)
            Prefs.Set(ToItemKey(id), Seen);
    }

    public bool HasItem(CoreID id) => _InBackpack.ContainsKey(id);

    public int GetCount(CoreID id) => _InBackpack.GetValueOrDefault(id);

    public bool IsNewItemFlags(CoreID id)
    {
        if (id == CoreID.Empty)
            return false;
        var key = ToItemKey(id);
        if (!Prefs.Has(key))
            Prefs.Set(key, New);
        return Prefs.Get(key, Seen) == New;
    }

    public void EraseNewItemFlags(CoreID id)
    {
        if (id != CoreID.Empty && ToItemKey(id) is var key && Prefs.Has(key))
            Prefs.Set(key, Seen);
    }

    protected override void OnCreate() => RefreshCountInBackpack();

    private static string ToItemKey(CoreID id) => newItem + id.CombinedID;
}
