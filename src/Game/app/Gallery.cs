namespace Quorvex.Game;

/// <summary>Shows what the engine can draw; stands in for the start-up until there is one.</summary>
internal static class Gallery
{
    public static void Show()
    {
        foreach (var file in Directory.GetFiles(ContentFolder.PathOf(ContentFolder.Bundles)))
            if (Bundle.Open(file) is { Name: "gallery" } gallery)
            {
                gallery.Load<Node>("HOME")?.Instantiate();
                return;
            }
        Log.Error("the gallery is missing from the content");
    }
}
