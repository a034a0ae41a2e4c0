namespace Quorvex;

public sealed partial class Engine
{
    /// <summary>An engine with a native window; see <see cref="Run"/>.</summary>
    public static Engine Open(EngineOptions options)
    {
        if (options.Platform is not null)
            Platform.Open(options.Platform);
        // The content with its first paint and the window take a quarter of a second each.
        var warming = Task.Run(() =>
        {
            if (options.Platform is not null)
                Assets.Open(Platform.ContentFolder);
            Assets.Warm();
        });
        var window = new Window(options.Title, options.Size.Width, options.Size.Height, isFree: !options.IsSizeFixed);
        warming.Wait();
        var icon = options.Icon.Length > 0 && Assets.Art.Sprite(options.Icon) is IPicture drawing ? window.ShowIcon(drawing) : null;
        Platform.Desktop = new WindowDesktop(options.Title, icon);
        return new(options, window) { Speaker = new() };
    }
}
