namespace Quorvex.Game;

/// <summary>Newer records than the program came with, if a content server has sent some.</summary>
internal static class DownloadedSheet
{
    private const string BundleName = "module/alldatasheet";

    /// <summary>"alldatasheet" are the records themselves. None where the program's own are current.</summary>
    public static byte[]? Load(string name) =>
        AssetBundleLoader.IsDownloaded(BundleName) ? AssetBundleLoader.LoadAsset<byte[]>(BundleName, name) : null;
}
