namespace Quorvex.Game;

/// <summary>
/// Counts what the player has not seen or done yet, and tells the badges. Whoever changes something marks its kind; several
/// marks in a short time cost one count.
/// </summary>
public sealed partial class QXNotification : Component, IClientView
{
    private const double FirstCount = 1, CountTime = 3, DonateTime = 5;
    private const int MostStored = 99999;

    private static QXNotification? m_Instance;

    public static QXNotification? Instance => m_Instance.Live();

    /// <summary>The kinds that wait for the next count.</summary>
    public ENotifyID Dirty { get; set; } = ENotifyID.All;

    public Signal<(ENotifyID Kind, int Count)> OnEVTNotify { get; } = new();

    public static string ToKey(ENotifyID kind) => KSGlobalDefine.PLAYERPREFS_NOTIFICATION + kind;

    public static void Refresh(ENotifyID kinds) => Instance?.Dirty |= kinds;

    /// <summary>The last count, also of an earlier run; -1 when there is none.</summary>
    public static int Check(ENotifyID kind) => Prefs.Get(ToKey(kind), -1);

    public void Save(ENotifyID kind, int count, bool notify)
    {
        Prefs.Set(ToKey(kind), Math.Clamp(count, 0, MostStored));
        if (notify)
            OnEVTNotify.Raise((kind, count));
    }

    /// <summary>The player has seen it. Offers have marks of their own.</summary>
    public void Cancel(ENotifyID kind)
    {
        if (kind is not (ENotifyID.StallCard or ENotifyID.SpecialOffer) && Check(kind) >= 0)
            Save(kind, 0, notify: true);
    }

    void IClientView.Badges(int mask, bool clear)
    {
        if (clear)
            Cancel((ENotifyID)mask);
        else
            Dirty |= (ENotifyID)mask;
    }

    void IClientView.CardsChanged(int entity) => Dirty |= ENotifyID.LeveUpCard | ENotifyID.Material;

    protected override void OnCreate()
    {
        m_Instance = this;
        QXClient.Views.Add(this);
        Call(FirstCount, Count, CountTime);
        Call(FirstCount, CheckDonateRequest, DonateTime);
        StartTask(CheckNews());
    }

    protected override void OnDestroyed()
    {
        QXClient.Views.Remove(this);
        OnEVTNotify.Clear();
        if (m_Instance == this)
            m_Instance = null;
    }

    /// <summary>Marks made before there is an account stay.</summary>
    private void Count()
    {
        if (Dirty == ENotifyID.None || QXClient.Account is not { } account)
            return;
        var marked = Dirty;
        Dirty = ENotifyID.None;
        foreach (var (kind, count) in Rules)
            if (marked.HasFlag(kind) && count(account) is { } number)
                Save(kind, number, notify: true);
    }
}
