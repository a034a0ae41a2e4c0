using Quorvex;
using Raylib_cs;

namespace Engine.Tests;

public sealed class KeptPictureTests
{
    /// <summary>Which nearly every window does: the desktop, not the program, has the last word on its size.</summary>
    [Fact]
    public void A_window_that_gets_its_size_late_still_draws_only_what_has_changed()
    {
        using var engine = Quorvex.Engine.Open(new EngineOptions(), new Window("Late", 400, 700));
        Raylib.SetWindowSize(480, 800);
        for (var tries = 0; Raylib.GetRenderWidth() != 480 && tries < 500; tries++)
        {
            Thread.Sleep(1);
            Raylib.PollInputEvents();
        }

        using var canvas = new CanvasRenderer();
        using var kept = new KeptPicture(canvas);
        ChangedAreas? changes = null;
        for (var frame = 0; frame < 3; frame++) // the first ones in a new size are drawn whole
            changes = kept.BeginWorld(new DrawList(), 480, 800);

        Assert.Equal(Gl.Renderer.Contains("llvmpipe", StringComparison.Ordinal), changes is not null);
    }
}
