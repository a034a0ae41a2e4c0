using System.Globalization;

namespace Quorvex.Game;

/// <summary>The shop's badge: some stall has goods that the player has not seen. Kept is how long those last that he saw there.</summary>
public sealed partial class QXNotification
{
    /// <summary>The player looks at the shop.</summary>
    public void CancelStallCardNotification()
    {
        foreach (var stall in Offers)
            Prefs.Set(KeyOf(stall), stall.Refresh.ToString(CultureInfo.InvariantCulture));
        Save(ENotifyID.SpecialOffer, 0, notify: true);
    }

    private static IEnumerable<QXShop> Offers => QXClient.Shops.Where(static stall => stall is { Refresh: > 0, Items.Count: > 0 });

    private static string KeyOf(QXShop stall) => $"{ToKey(ENotifyID.SpecialOffer)}-{stall.ID}";

    private void CountOffers()
    {
        var hasNew = Offers.Any(static stall =>
            !long.TryParse(Prefs.Get(KeyOf(stall)), CultureInfo.InvariantCulture, out var seen) || seen < stall.Refresh);
        Save(ENotifyID.SpecialOffer, hasNew ? 1 : 0, notify: true);
    }
}
