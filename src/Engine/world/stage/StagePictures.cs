using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>Still pictures of a stage, one for each seat from which it was seen last.</summary>
internal sealed class StagePictures(ArtFolder art, StagePainter painter) : IDisposable
{
    /// <summary>Seats whose pictures are kept.</summary>
    private const int MostStills = 3;

    /// <summary>In pixels.</summary>
    private const float LargestShake = 40;

    /// <summary>A still picture is made in so many parts, each in a few milliseconds.</summary>
    private const int Bands = 10;

    /// <summary>So far a picture may be enlarged before it looks soft.</summary>
    private const float MostZoom = 1.3f;

    private readonly record struct Still(WorldView View, RenderTarget Picture);

    private readonly ShaderProgram bakeShader = new(art, "screen", "bake"), copyShader = new(art, "quads", "particle");
    private readonly QuadBatch quads = new();
    private readonly List<Still> stills = [];
    private RenderTarget? enlarged;

    /// <summary>A shaking camera gets the picture of its seat, moved by so many pixels to the right and up.</summary>
    public RenderTarget? Find(WorldView view, out Vector2 shift)
    {
        shift = Vector2.Zero;
        foreach (var still in stills)
            if (still.View.ViewProjection == view.ViewProjection
                && still.View.Width == view.Width && still.View.Height == view.Height)
                return still.Picture;
        foreach (var still in stills)
            if (still.View.Width == view.Width && still.View.Height == view.Height && IsMoved(still.View, view, out shift))
                return still.Picture;
        shift = Vector2.Zero;
        return null;
    }

    /// <summary>A camera that has come a little closer gets the picture of its seat, enlarged.</summary>
    public RenderTarget? Enlarge(WorldView view)
    {
        foreach (var still in stills)
        {
            if (still.View.Width != view.Width || still.View.Height != view.Height)
                continue;
            Vector3 near = new(-8, 0, -14), far = new(8, 0, 14);
            Vector2 nearBefore = still.View.ToScreen(near), farBefore = still.View.ToScreen(far), nearNow = view.ToScreen(near);
            var zoom = Vector2.Distance(nearNow, view.ToScreen(far)) / Vector2.Distance(nearBefore, farBefore);
            var corner = nearNow - nearBefore * zoom;
            if (zoom is < 1 or > MostZoom || Vector2.Distance(view.ToScreen(far), farBefore * zoom + corner) > LargestShake / 4)
                continue;
            if (enlarged is null || enlarged.Width != view.Width || enlarged.Height != view.Height)
            {
                enlarged?.Dispose();
                enlarged = new(view.Width, view.Height);
            }
            var size = new Vector2(view.Width, view.Height);
            Vector2 from = -corner / zoom / size, to = (size - corner) / zoom / size;
            enlarged.Resume();
            Gpu.Begin();
            quads.Add(still.Picture.Texture.Id, new(size / 2, new(size.X / 2, 0), new(0, size.Y / 2),
                new(from.X, 1 - from.Y), new(to.X, 1 - to.Y), PackedColour.White, default));
            quads.Draw(copyShader, view.Width, view.Height);
            Gpu.End();
            enlarged.End();
            return enlarged;
        }
        return null;
    }

    /// <summary>The camera stays there: what was enlarged for it is the picture of its seat from now on.</summary>
    public void KeepEnlarged(WorldView view)
    {
        Keep(new(view, enlarged!));
        enlarged = null;
    }

    /// <summary>Four samples a pixel, twice the size: edges come out perfect.</summary>
    public IEnumerable<Task?> Bake(WorldView view)
    {
        var twice = view.Enlarged(2);
        var rows = (view.Height + Bands - 1) / Bands;
        using var band = new RenderTarget(twice.Width, rows * 2, samples: 4);
        yield return null;
        var still = new RenderTarget(view.Width, view.Height);
        var isDone = false;
        try
        {
            foreach (var step in BakeBands(view, twice, rows, band, still))
                yield return step;
            isDone = true;
        }
        finally
        {
            if (!isDone)
                still.Dispose();
        }
        Keep(new(view, still));
    }

    public void Dispose()
    {
        enlarged?.Dispose();
        foreach (var still in stills)
            still.Picture.Dispose();
        bakeShader.Dispose();
        copyShader.Dispose();
        quads.Dispose();
    }

    /// <summary>Whether everything has moved by nearly the same few pixels.</summary>
    private static bool IsMoved(WorldView from, WorldView to, out Vector2 shift)
    {
        Vector2 near = Moved(new(-8, 0, -14)), far = Moved(new(8, 0, 14));
        shift = (near + far) / 2;
        shift = new(MathF.Round(shift.X), -MathF.Round(shift.Y));
        return shift.Length() < LargestShake && Vector2.Distance(near, far) < LargestShake / 4;

        Vector2 Moved(Vector3 place) => to.ToScreen(place) - from.ToScreen(place);
    }

    private IEnumerable<Task?> BakeBands(WorldView view, WorldView twice, int rows, RenderTarget band, RenderTarget still)
    {
        for (var from = 0; from < view.Height; from += rows)
        {
            band.Begin();
            Rlgl.Viewport(0, -from * 2, twice.Width, twice.Height);
            Gpu.Begin();
            painter.DrawStill(twice);
            Gpu.End();
            band.End();

            still.Resume();
            Rlgl.EnableScissorTest();
            Rlgl.Scissor(0, from, view.Width, rows);
            Gpu.Begin();
            bakeShader.Use();
            bakeShader.Set("texture0", 0, band.Texture.Id);
            bakeShader.Set("band", new Vector2((float)from / rows, (float)view.Height / rows));
            bakeShader.Fill();
            Gpu.End();
            Rlgl.DisableScissorTest();
            still.End();
            yield return null;
        }
    }

    private void Keep(in Still still)
    {
        if (stills.Count == MostStills)
        {
            stills[0].Picture.Dispose();
            stills.RemoveAt(0);
        }
        stills.Add(still);
    }
}
