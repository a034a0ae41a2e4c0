namespace Quorvex.Game;

/// <summary>Which content server this build asks. The package holds the values.</summary>
public sealed class KSAssetBundleSettings
{
    public bool IsDevelopment, IsProduction, IsReview, IsHk;
    public string DevelopmentURL = "", ProductionURL = "", ReviewURL = "", HkURL = "";

    public static KSAssetBundleSettings Instance => Assets.Package?.Load<KSAssetBundleSettings>(nameof(KSAssetBundleSettings)) ?? new();

    /// <summary>A server beside this program takes the place of the build's, for this run.</summary>
    public static string LocalURL { get; set; } = "";

    /// <summary>The server's address; empty where the build names none.</summary>
    public static string SourceURL => LocalURL.Length > 0 ? LocalURL : Instance.Choose();

    private string Choose()
    {
        if (IsProduction) return ProductionURL;
        if (IsReview) return ReviewURL;
        if (IsHk) return HkURL;
        if (IsDevelopment) return DevelopmentURL;
        var address = Assets.Package?.Load<string>("AssetBundleServerURL")?.Trim() ?? "";
        if (address.Length == 0)
            Log.Error("[KSAssetBundleSettings] AssetBundleServerURL not exists in development mode");
        return address;
    }
}
