using System.IO.Compression;
using System.Text;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>Whatever lies in the cache folder, the built-in bundles can be loaded.</summary>
public sealed class BundleCacheTests : IDisposable
{
    private const string Hash = "0123456789abcdef0123456789abcdef";
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Engine engine;

    public BundleCacheTests()
    {
        Assets.Use(typeof(QXModule).Assembly);
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        AssetBundleLoader.Initialize();
    }

    public void Dispose()
    {
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        engine.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("{\"AssetBundles\":[{\"Na")]
    [InlineData("null")]
    [InlineData("{\"AssetBundles\":[null],\"Version\":\"VERSION\"}")]
    [InlineData("{\"AssetBundles\":[{\"Name\":\"gallery\",\"Dependencies\":[],\"Hash\":\"../../../secret\",\"Builtin\":true}],\"Version\":\"VERSION\"}")]
    [InlineData("{\"AssetBundles\":[],\"Version\":\"another build\"}")]
    public void An_unusable_manifest_gives_the_factory_state(string manifest)
    {
        var downloaded = WriteFile(Hash + ".ab", "old");
        WriteFile(".manifest", manifest.Replace("VERSION", CachedAssetBundles.CurrentVersion(), StringComparison.Ordinal));
        AssetBundleLoader.Initialize();
        Assert.NotNull(AssetBundleLoader.LoadAsset<Node>("gallery", "GALLERY"));
        Assert.False(File.Exists(downloaded));
        Assert.True(AssetBundleLoader.TryReload());
    }

    [Fact]
    public void A_bundle_opens_ahead_of_its_first_asset_and_closes_alone()
    {
        Assert.Null(AssetBundleLoader.LoadAssetBundleAsync("nothing"));
        var bundle = AssetBundleLoader.LoadAssetBundleAsync("gallery")!;
        Assert.Equal(LoadState.Loading, bundle.State);
        Assert.NotNull(AssetBundleLoader.LoadAsset<Node>("gallery", "GALLERY"));
        AssetBundleLoader.Unload(bundle, unloadAllObjects: false);
        Assert.Equal(LoadState.Unload, bundle.State);
        Assert.NotNull(AssetBundleLoader.LoadAsset<Node>("gallery", "GALLERY"));
    }

    [Fact]
    public void Replaced_files_go_at_the_next_start_and_nothing_outside_the_cache()
    {
        var (old, kept) = (WriteFile(Hash + ".ab", "old"), WriteFile("notes.ab", "mine"));
        var stuck = Hash.Replace('0', 'f');
        Directory.CreateDirectory(Path.Combine(AssetBundleLoader.LoaderPath, stuck + ".ab"));
        var list = WriteFile(".rmlist", $"{Hash},,notes,../device,{stuck},");
        AssetBundleLoader.Initialize();
        Assert.False(File.Exists(old));
        Assert.True(File.Exists(kept));
        Assert.True(File.Exists(Path.Combine(Platform.DataFolder, "device")));
        Assert.Equal(stuck + ",", File.ReadAllText(list));
    }

    [Fact]
    public void A_half_inflated_bundle_never_gets_its_name()
    {
        var (packed, target) = (Path.Combine(folder, "packed"), Path.Combine(folder, "whole.ab"));
        using (var stream = new DeflateStream(File.Create(packed), CompressionLevel.NoCompression))
            stream.Write(new byte[100_000]);
        AssetBundleLoaderUtility.DeflateAssetBundle(packed, target);
        Assert.Equal(100_000, new FileInfo(target).Length);

        File.Delete(target);
        using (var stream = File.OpenWrite(packed))
            stream.Write(Encoding.ASCII.GetBytes("damaged"));
        AssetBundleLoaderUtility.DeflateAssetBundle(packed, target);
        Assert.Equal([packed], Directory.GetFiles(folder));
    }

    [Fact]
    public void A_load_in_the_background_ends_whatever_happens_to_the_bundle()
    {
        var load = AssetBundleLoader.LoadAssetAsync("gallery", "GALLERY", typeof(Node));
        Assert.True(load.keepWaiting);
        Assert.NotNull(AssetBundleLoader.LoadAsset<Node>("gallery", "GALLERY"));
        engine.Until(() => !load.keepWaiting);
        Assert.IsType<UiNode>(load.asset);

        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        var lost = AssetBundleLoader.LoadAssetAsync("gallery", "GALLERY", typeof(Node));
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        engine.Until(() => !lost.keepWaiting);
        Assert.True(lost.isError);
        Assert.True(AssetBundleLoader.LoadAssetAsync("nowhere", "GALLERY", typeof(Node)) is { keepWaiting: false, isError: true, asset: null });
    }

    private static string WriteFile(string name, string text)
    {
        var path = Path.Combine(AssetBundleLoader.LoaderPath, name);
        File.WriteAllText(path, text);
        return path;
    }
}
