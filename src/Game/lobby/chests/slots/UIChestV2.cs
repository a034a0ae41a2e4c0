using AutoGen;

namespace Quorvex.Game;

/// <summary>The player's chests, in their slots on the town's page.</summary>
public sealed class UIChestV2 : UIAnimatedPanel
{
    private const double TipDelay = 1;

    [Slot] private UIChestItem[] _ChestItems;

    /// <summary>Tin, wood, music, trunk, and those with something rare inside.</summary>
    [Slot] private Sound[] _ChestSound;

    private UIChestUnlockWindow? _InfoWindow;
    private bool isWaiting;

    public IReadOnlyList<UIChestItem> Chests => _ChestItems;

    /// <summary>The chest that was tapped last.</summary>
    public UIChestItem? Target { get; private set; }

    /// <summary>Offers what can be done with a chest that is not open yet.</summary>
    public UIChestUnlockWindow? InfoWindow => _InfoWindow ??= UIWindowManager.LoadWindow<UIChestUnlockWindow>();

    /// <summary>Only one countdown runs at a time.</summary>
    public bool IsCounting => Array.Exists(_ChestItems, static item => item.LockState == UIChestItem.ELockState.COOLDOWN);

    /// <summary>Fills the slots from the account. What was not there the last time arrives, as soon as no window hides that.</summary>
    public void Assign()
    {
        Show();
        isWaiting = false;
        var known = Prefs.Get(KSGlobalDefine.PLAYERPREFS_CHEST_SLOT).Split(';');
        var chests = QXClient.Account?.ChestList ?? [];
        for (var i = 0; i < _ChestItems.Length; i++)
        {
            // An emptied place still has its category.
            var id = i < chests.Length && chests[i].ID != 0 ? chests[i] : CoreID.Empty;
            var (isOther, isNew) = (id != _ChestItems[i].ID, id != CoreID.Empty && !known.Contains($"{id.ID}"));
            if (isNew && UIWindowManager.Count > 0)
            {
                isWaiting = true;
                continue;
            }
            _ChestItems[i].Assign(id);
            if (isOther)
                _ChestItems[i].PlayFadeIn(isNew);
        }
        var free = Array.Find(_ChestItems, static item => item.LockState == UIChestItem.ELockState.EMPTY);
        foreach (var item in _ChestItems)
            item.TellsHowToFill = item == free;
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_CHEST_SLOT, string.Concat(_ChestItems.Where(static item => item.Data is not null).Select(static item => $"{item.ID.ID};")));
        Call(TipDelay, RefreshTipChest);
        _InfoWindow?.Refresh();
    }

    /// <summary>The slot with a kind of chest.</summary>
    /// <param name="chestId">The number of its configuration.</param>
    public UIChestItem? GetChest(int chestId) => Array.Find(_ChestItems, item => item.Data?.SerialNumber == chestId);

    /// <summary>The first slot whose chest waits for its countdown.</summary>
    /// <param name="chestId">The number of its configuration; 0 for any.</param>
    public UIChestItem? FindLocked(int chestId) =>
        Array.Find(_ChestItems, item => item.LockState == UIChestItem.ELockState.LOCK && (chestId == 0 || item.Data?.SerialNumber == chestId));

    /// <summary>The slot with one of the player's chests.</summary>
    public UIChestItem? Find(int id) => Array.Find(_ChestItems, item => item.ID.ID == id);

    /// <summary>Puts something behind all chests of a kind.</summary>
    public void AddBackground(int chestId, Node template)
    {
        foreach (var item in _ChestItems)
            if (item.Data?.SerialNumber == chestId)
                item.AddBackground(template);
    }

    /// <summary>Opens the chest that was tapped, or tells of it.</summary>
    public void RefreshChestInfo()
    {
        if (Target is not { Data: { } chest } target)
            OnGUIHideInfo();
        else if (target.LockState == UIChestItem.ELockState.FINISHED)
            UILobby.Instance?.OpenChest(target.ID.ID, EChestUnlockMode.NormalOpen);
        else
            InfoWindow?.Show(target);
    }

    public void OnGUIHideInfo()
    {
        if (_InfoWindow is { isShown: true } window)
            window.Close();
    }

    /// <summary>While no chest opens, all that are locked invite to begin.</summary>
    public void RefreshTipChest()
    {
        var isCounting = IsCounting;
        foreach (var item in _ChestItems)
            item.TipUnlock = !isCounting && item.LockState == UIChestItem.ELockState.LOCK;
    }

    public void PlayChestSound(int chestType) => KSAudioManager.Instance?.PlaySound(_ChestSound[chestType switch
    {
        2 or 8 => 1,
        3 or 6 => 2,
        4 => 3,
        5 or 7 => 4,
        _ => 0,
    }]);

    protected override void OnCreate()
    {
        foreach (var item in _ChestItems)
        {
            item.OnEVTClickChest.Add(OnClickChest);
            item.OnEVTCooldownEnd.Add(OnCooldownEnd);
        }
        this.Follow(Assign);
    }

    protected override void OnFrame()
    {
        if (isWaiting && UIWindowManager.Count == 0)
            Assign();
    }

    private void OnClickChest(UIChestItem item)
    {
        Target = item;
        RefreshChestInfo();
    }

    private void OnCooldownEnd()
    {
        OnGUIHideInfo();
        Call(TipDelay, RefreshTipChest);
    }
}
