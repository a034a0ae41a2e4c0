namespace Quorvex;

public sealed partial class Engine
{
    private static Window? hidden;

    /// <summary>Saves what the canvases show now as a PNG file. Without a window this needs a display, if only a virtual one.</summary>
    public void Picture(string file)
    {
        var shown = Picture();
        File.WriteAllBytes(file, shown.ToPng());
        shown.Destroy();
    }

    /// <summary>What the canvases show now, as a texture.</summary>
    public Texture Picture()
    {
        if (display is Window shown)
            return shown.Picture();
        if (hidden is null || hidden.Width != (int)Canvas.Window.X || hidden.Height != (int)Canvas.Window.Y)
        {
            hidden?.Dispose();
            hidden = new Window("", (int)Canvas.Window.X, (int)Canvas.Window.Y, isHidden: true);
        }
        return hidden.Picture();
    }

    /// <summary>Saves a picture of one template alone, on a canvas of its own in front of everything.</summary>
    /// <param name="look">Is handed what the picture shows.</param>
    public void Picture(string file, Node template, Action<Node>? look = null)
    {
        var stage = new UiNode { Name = "Picture" };
        stage.Add<Canvas>().Order = int.MaxValue;
        stage.SetParent(null);
        template.Instantiate(stage);
        Step(0);
        Step(1); // by then all has come in
        Picture(file);
        look?.Invoke(stage);
        stage.Destroy();
    }
}
