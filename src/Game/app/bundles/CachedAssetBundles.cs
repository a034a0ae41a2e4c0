using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Quorvex.Game;

/// <summary>The manifest of the bundle cache: which file of each bundle is the current one.</summary>
public sealed class CachedAssetBundles
{
    public CachedAssetBundle[] AssetBundles = [];

    /// <summary>The program and built-in content that wrote it. Any other starts afresh from what it brings along.</summary>
    public string Version = "";

    /// <summary>The bundles that came with the program.</summary>
    public static BuiltinAssetBundle GetBuiltinCaches() =>
        Assets.Package?.Load<BuiltinAssetBundle>(nameof(BuiltinAssetBundle)) ?? new();

    /// <summary>Null where the text is damaged, or names files that no build could have named.</summary>
    public static CachedAssetBundles? Parse(string json)
    {
        try
        {
            return Json.Read<CachedAssetBundles>(json) is { AssetBundles: { } bundles, Version: not null } manifest && Array.TrueForAll(bundles, IsSound)
                ? manifest : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static void SaveManifest(string path, IEnumerable<CachedAssetBundle> bundles) =>
        SafeFile.Write(path, Encoding.UTF8.GetBytes(Json.Write(new CachedAssetBundles { AssetBundles = [.. bundles], Version = CurrentVersion() })));

    /// <summary>Content can be built anew without the program.</summary>
    internal static string CurrentVersion()
    {
        var builtin = string.Concat(GetBuiltinCaches().AssetBundles.Select(bundle => bundle.Hash));
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.ASCII.GetBytes(Platform.BuildId + builtin)).AsSpan(0, 16));
    }

    /// <summary>A hash becomes a file name, so it must be one.</summary>
    internal static bool IsHash(string? hash) => hash is { Length: 32 } && hash.All(char.IsAsciiHexDigit);

    private static bool IsSound(CachedAssetBundle? bundle) => bundle is { Name: not null, Dependencies: not null } && IsHash(bundle.Hash);
}
