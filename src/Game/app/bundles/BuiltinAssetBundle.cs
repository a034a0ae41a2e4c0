namespace Quorvex.Game;

/// <summary>The bundles that come with the program; the content build writes the list.</summary>
public sealed class BuiltinAssetBundle
{
    public CachedAssetBundle[] AssetBundles = [];

    /// <summary>The files must be inflated into the cache folder before use.</summary>
    public bool Compressed;
}

/// <summary>The current file of a bundle.</summary>
public sealed class CachedAssetBundle
{
    public string Name = "";

    /// <summary>Every bundle that this one needs, indirect ones included.</summary>
    public string[] Dependencies = [];

    /// <summary>32 hexadecimal digits; they also name the file.</summary>
    public string Hash = "";

    /// <summary>The file lies among the program's own, not in the cache folder.</summary>
    public bool Builtin;
}
