using System.IO.Compression;

namespace Quorvex.Game;

public static class AssetBundleLoaderUtility
{
    /// <summary>Inflates a bundle into the cache. The file gets its name only when it is whole.</summary>
    public static void DeflateAssetBundle(string source, string target)
    {
        var aside = target + ".tmp";
        try
        {
            using (var packed = new DeflateStream(File.OpenRead(source), CompressionMode.Decompress))
            using (var file = File.Create(aside))
                packed.CopyTo(file);
            File.Move(aside, target, overwrite: true);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Error($"[StreammingAssetsCopy] {error.Message}");
            File.Delete(aside);
        }
    }
}
