namespace Quorvex;

/// <summary>All bundles that a content server offers.</summary>
public sealed class AssetBundleManifest
{
    public Entry[] AssetBundles = [];

    public sealed class Entry
    {
        public string Name = "";

        /// <summary>Every bundle that this one needs, indirect ones included.</summary>
        public string[] Dependencies = [];

        /// <summary>32 hexadecimal digits that change with the content.</summary>
        public string Hash = "";
    }
}
