using System.Collections;

namespace Quorvex.Game;

/// <summary>Loads assets by path: "window/SHOP" is "SHOP" of the bundle "resource/window".</summary>
public static class ResourceBundle
{
    public static T? Load<T>(string assetName) where T : class =>
        Split(assetName) is var (bundle, name) ? Assets.Find(bundle)?.Load<T>(name) : null;

    public static ResourceBundleRequest LoadAsync<T>(string assetName) where T : class => new(Load<T>(assetName));

    private static (string Bundle, string Name) Split(string path) =>
        path.LastIndexOf('/') is var cut and > 0 ? ($"resource/{path[..cut]}", path[(cut + 1)..]) : ("resource/default", path);
}

public sealed class ResourceBundleRequest(object? loaded) : IEnumerator
{
    private bool hasWaited;

    public object? asset => loaded;
    public object? Current => null;
    public bool MoveNext() => !hasWaited && (hasWaited = true);
    public void Reset() { }
}
