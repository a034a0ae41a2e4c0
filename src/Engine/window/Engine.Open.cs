namespace Quorvex;

public sealed partial class Engine
{
    /// <summary>An engine with a native window; see <see cref="Run"/>.</summary>
    public static Engine Open(EngineOptions options)
    {
        OpenFiles(options);
        // The window and the first paint take a quarter of a second each.
        var warming = Task.Run(Assets.Warm);
        var window = new Window(options.Title, options.Size.Width, options.Size.Height);
        warming.Wait();
        Platform.Desktop = new WindowDesktop();
        return new(options, window);
    }
}
