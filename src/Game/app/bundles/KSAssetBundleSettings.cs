namespace Quorvex.Game;

/// <summary>Which content server this build asks. The package holds the values.</summary>
public sealed class KSAssetBundleSettings
{
    public bool IsDevelopment, IsProduction, IsReview, IsHk;
    public string DevelopmentURL = "", ProductionURL = "", ReviewURL = "", HkURL = "";

    public static KSAssetBundleSettings Instance => Assets.Package?.Load<KSAssetBundleSettings>(nameof(KSAssetBundleSettings)) ?? new();

    /// <summary>The server's address; empty where the build names none.</summary>
    public static string SourceURL => Instance.Choose();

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
