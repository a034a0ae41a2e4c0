namespace Quorvex.Game;

/// <summary>The game's own page in the store it comes from, where players update and rate it. A country can have one of its own.</summary>
public static class StorePage
{
    private const string Field = "GooglePlayStorePageURL", Build = "com_kestrune_quorvex";

    /// <summary>Empty where the game comes from no store.</summary>
    public static string Address
    {
        get
        {
            var rules = KSGameConfigDataCenter.GConfig;
            var country = Prefs.Get(KSGlobalDefine.PLAYERPREFS_COUNTRY_CODE, rules.DefaultCountryCode);
            foreach (var name in (string[])[$"{Field}_{country}_{Build}", $"{Field}_{Build}", Field])
                if (rules.getAttribute(name) is { isNull: false } page && page.ToString() is { Length: > 0 } address)
                    return address;
            return "";
        }
    }

    public static void Open()
    {
        if (Address is { Length: > 0 } address)
            Platform.OpenAddress(address);
    }
}
