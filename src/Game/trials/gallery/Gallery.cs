namespace Quorvex.Game;

/// <summary>Everything that screens are made of, to look at and to try, without a server. Windows show a sample player.</summary>
internal static class Gallery
{
    private const int SamplePlayer = 1;

    /// <param name="window">Opens at once: the quickest way to see a new one.</param>
    public static void Show(string? window = null)
    {
        AssetBundleLoader.Initialize();
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(Path.Combine(Platform.ContentFolder, ContentFolder.DataSheet)));
        Lookups.Account = AutoGen.Account.Resolve(SamplePlayer);
        QXModuleManager.Assets = AssetBundleLoader.LoadAsset<QXContentCollection>("module/contentcollection", "contentcollection");

        var services = new Node("Services");
        services.SetParent(null);
        services.Add<KSCoroutineManager>();
        services.Add<KSAudioManager>();
        if (ResourceBundle.Load<UIModulePanel>("ModulePanel")?.Instantiate() is { } panel &&
            AssetBundleLoader.LoadAsset<Node>("gallery", "GALLERY") is { } gallery)
            gallery.Instantiate(panel.Root);
        else
            Log.Error("the gallery is missing from the content");
        if (window is not null && !window.StartsWith('-'))
            UIWindowManager.LoadWindow<UIGenericWindow>(window)?.Show();
    }
}
