namespace Quorvex.Game;

/// <summary>
/// Counts what the player has not seen or done yet, and tells the badges. What stands in the records is counted whenever they
/// change. Mail and offers have to be marked; several marks in a short time cost one count.
/// </summary>
public sealed partial class QXNotification : Component, IClientView
{
    private const double FirstCount = 1, CountTime = 3, DonateTime = 5;
    private const int MostStored = 99999;

    [Only] public static QXNotification? Instance { get; private set; }

    /// <summary>The marked kinds, until the next count.</summary>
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

    void IClientView.InvitationRewards(int waiting) => Save(ENotifyID.FriendCoupon, waiting, notify: true);

    protected override void OnCreate()
    {
        QXClient.Views.Add(this);
        this.Follow(CountRecorded);
        Call(FirstCount, CountMarked, CountTime);
        Call(FirstCount, CheckDonateRequest, DonateTime);
        StartTask(CheckNews());
    }

    protected override void OnDestroyed()
    {
        QXClient.Views.Remove(this);
        OnEVTNotify.Clear();
    }

    private void CountRecorded()
    {
        if (QXClient.Account is not { } account)
            return;
        foreach (var (kind, count) in Recorded)
            if (count(account) is { } number)
                Save(kind, number, notify: true);
        CheckDonateRequest();
    }

    /// <summary>Marks made before there is an account stay.</summary>
    private void CountMarked()
    {
        if (QXClient.Account is null)
            return;
        var marked = Dirty;
        Dirty = ENotifyID.None;
        if (marked.HasFlag(ENotifyID.StallCard))
            CountOffers();
        if (marked.HasFlag(ENotifyID.Mail))
            StartTask(CountMail());
    }
}
