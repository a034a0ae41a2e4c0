using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// Draws the stage. The camera stands still nearly always: then the stage is one picture, with the water moving in it.
/// </summary>
internal sealed class StageView : IDisposable
{
    /// <summary>As the water's shader knows them.</summary>
    private const int MostBridges = 4;

    /// <summary>Seats whose pictures are kept.</summary>
    private const int MostStills = 3;

    /// <summary>Width by height of what the sky is painted for.</summary>
    private const float SkyShape = 9 / 16f;

    /// <summary>From where it is painted: the ground beside the board and the shadows on it are part of it.</summary>
    private static readonly Matrix4x4 SkySeat =
        Matrix4x4.CreateRotationX(float.DegreesToRadians(54.03f)) * Matrix4x4.CreateTranslation(0, 51.8f, -41.6f);

    /// <summary>Frames after which a camera counts as resting.</summary>
    private const int RestingFrames = 20;

    /// <summary>The same for one whose picture is there already, only enlarged.</summary>
    private const int RestingEnlarged = 2;

    /// <summary>In pixels.</summary>
    private const float LargestShake = 40;

    /// <summary>A still picture is made in so many parts, each in a few milliseconds.</summary>
    private const int Bands = 10;

    /// <summary>How far the flickering heart of a lamp reaches, as a share of its halo.</summary>
    private const float LargestFlame = .38f;

    /// <summary>So far a picture may be enlarged before it looks soft.</summary>
    private const float MostZoom = 1.3f;

    private readonly record struct Still(WorldView View, RenderTarget Picture);

    private readonly GroundMarks marks;
    private readonly ArtPalette palette;
    private readonly StageLook look;
    private readonly Vector2[] bridges = new Vector2[MostBridges];
    private readonly Texture2D ground, sky;
    private readonly ShaderProgram skyShader, groundShader, sceneryShader, waterShader, stillShader, markedShader, bakeShader, toneShader, haloShader, copyShader;
    private readonly GpuMesh? groundMesh, waterMesh;
    private readonly GpuMesh[] scenery;
    private readonly List<Still> stills = [];
    private readonly QuadBatch quads = new();
    private IEnumerator<Task?>? preparation;
    private Matrix4x4 lastView;
    private int restedFrames;
    private RenderTarget? enlarged;
    private bool isEnlarged;
    private readonly MeshData? water;
    private Matrix4x4 waterView;
    private Rect[] waterAreas = [];

    public StageView(ArtFolder art, StageModel model, GroundMarks marks, SKBitmap ground, SKBitmap sky)
    {
        this.marks = marks;
        palette = art.Palette;
        look = model.Look;
        Array.Fill(bridges, new Vector2(1000, 0));
        for (var i = 0; i < Math.Min(model.Bridges.Count, MostBridges); i++)
            bridges[i] = model.Bridges[i];
        (this.ground, this.sky) = (Painting.Upload(ground), Painting.Upload(sky));
        skyShader = new ShaderProgram(art, "screen", "sky");
        groundShader = new ShaderProgram(art, "scenery", "ground");
        sceneryShader = new ShaderProgram(art, "scenery", "scenery");
        waterShader = new ShaderProgram(art, "scenery", "water");
        stillShader = new ShaderProgram(art, "screen", "still");
        markedShader = new ShaderProgram(art, "marked", "marked");
        bakeShader = new ShaderProgram(art, "screen", "bake");
        toneShader = new ShaderProgram(art, "screen", "tone");
        haloShader = new ShaderProgram(art, "quads", "halo");
        copyShader = new ShaderProgram(art, "quads", "particle");
        groundMesh = model.Ground is null ? null : GpuMesh.Load(model.Ground);
        water = model.Water;
        waterMesh = water is null ? null : GpuMesh.Load(water);
        scenery = model.Scenery.Select(mesh => GpuMesh.Load(mesh)).ToArray();
    }

    /// <summary>Nothing but water and lamps moves.</summary>
    public bool IsStill { get; private set; }

    /// <summary>Before a frame: a camera that has come to rest at a new place gets its picture.</summary>
    public void Settle(WorldView view)
    {
        restedFrames = view.ViewProjection == lastView ? restedFrames + 1 : 0;
        lastView = view.ViewProjection;
        var still = Find(view, out var shift);
        IsStill = still is not null && shift == Vector2.Zero;
        isEnlarged = still is null && TryEnlarge(view);
        if (isEnlarged && restedFrames == RestingEnlarged)
        {
            Keep(new(view, enlarged!));
            (enlarged, isEnlarged, IsStill) = (null, false, true);
        }
        if (restedFrames == RestingFrames && !isEnlarged)
            preparation = Prepare(view).GetEnumerator();
        if (preparation is null || restedFrames > 0 && preparation.MoveNext())
            return;
        preparation.Dispose();
        preparation = null;
    }

    /// <summary>Notes what moves: water and lamps, as long as time goes on.</summary>
    public void AddTo(ChangedAreas changes, WorldView view, float time)
    {
        var moment = (ulong)BitConverter.SingleToUInt32Bits(time);
        if (waterView != view.ViewProjection)
            (waterView, waterAreas) = (view.ViewProjection, FindWater(view));
        foreach (var area in waterAreas)
            changes.Add(area, moment);
        foreach (var lamp in look.Lamps)
        {
            var (middle, pixels) = (view.ToScreen(lamp.Place), lamp.Halo * LargestFlame * view.PixelsPerUnit(lamp.Place));
            changes.Add(new(middle.X - pixels, view.Height - middle.Y - pixels, pixels * 2, pixels * 2), moment);
        }
    }

    /// <summary>Tells one seat's picture from another's. While the camera moves there is none.</summary>
    public uint StillNumber(WorldView view) => IsStill ? Find(view, out _)!.Texture.Id : 0;

    /// <summary>A moving camera gets everything drawn anew, one that rests a picture.</summary>
    public void Draw(WorldView view, float time)
    {
        if (Find(view, out var shift) is { } still)
            DrawStill(still, shift, view, time);
        else if (isEnlarged)
            DrawStill(enlarged!, Vector2.Zero, view, time);
        else
        {
            DrawLive(view, time, isStill: false);
            Tone();
        }
        DrawFlames(view, time);
    }

    /// <summary>Makes the picture for a camera seat ahead of time, step by step.</summary>
    public IEnumerable<Task?> Prepare(WorldView view) =>
        Find(view, out var shift) is null || shift != Vector2.Zero ? Bake(view) : [];

    public void Dispose()
    {
        preparation?.Dispose();
        enlarged?.Dispose();
        foreach (var still in stills)
            still.Picture.Dispose();
        ShaderProgram[] shaders = [skyShader, groundShader, sceneryShader, waterShader, stillShader, markedShader, bakeShader, toneShader, haloShader, copyShader];
        foreach (var shader in shaders)
            shader.Dispose();
        foreach (var mesh in scenery)
            mesh.Dispose();
        quads.Dispose();
        groundMesh?.Dispose();
        waterMesh?.Dispose();
        Raylib.UnloadTexture(ground);
        Raylib.UnloadTexture(sky);
    }

    /// <summary>The still picture has no marks, and keeps in alpha what a pixel shows.</summary>
    private void DrawLive(WorldView view, float time, bool isStill)
    {
        Gpu.Blend(null);
        Rlgl.ColorMask(true, true, true, isStill);
        skyShader.Use();
        skyShader.Set("texture0", 0, sky.Id);
        skyShader.Set("spread", MathF.Max(1, (float)view.Width / view.Height / SkyShape));
        skyShader.Set("beside", look.BesideSky);
        skyShader.Set("toSeat", view.ToGroundMatrix() * view.From(SkySeat).FromGroundMatrix());
        skyShader.Fill();
        Gpu.Solid(true);
        var marked = isStill ? default : GroundMarks.Area;
        DrawScenery(view, marked);
        DrawGround(view, marked);
        DrawWater(view, time, null, Vector2.Zero);
        Gpu.Solid(false);
        foreach (var lamp in look.Lamps)
            AddHalo(view, lamp, lamp.Halo, 1);
        DrawHalos(view);
        Rlgl.ColorMask(true, true, true, true);
    }

    /// <summary>The boxes of its triangles in the window.</summary>
    private Rect[] FindWater(WorldView view)
    {
        if (water is null)
            return [];
        var areas = new Rect[water.Indices.Length / 3];
        for (var i = 0; i < areas.Length; i++)
        {
            Vector2 low = new(float.MaxValue), high = new(float.MinValue);
            foreach (var corner in water.Indices.AsSpan(i * 3, 3))
            {
                var pixel = view.ToScreen(water.Vertices[corner].Position);
                (low, high) = (Vector2.Min(low, pixel), Vector2.Max(high, pixel));
            }
            areas[i] = new(low.X, view.Height - high.Y, high.X - low.X, high.Y - low.Y);
        }
        return areas;
    }

    /// <summary>Lamps flicker, each in its own time. Only their hearts do: large halos are dear without a graphics card.</summary>
    private void DrawFlames(WorldView view, float time)
    {
        if (look.Lamps.Count == 0)
            return;
        for (var i = 0; i < look.Lamps.Count; i++)
        {
            var flicker = MathF.Sin(time * 7.3f + i * 2.1f) + MathF.Sin(time * 12.7f + i * 4.7f);
            AddHalo(view, look.Lamps[i], look.Lamps[i].Halo * (.3f + .04f * flicker), .5f + .25f * flicker);
        }
        Rlgl.ColorMask(true, true, true, false);
        DrawHalos(view);
        Rlgl.ColorMask(true, true, true, true);
    }

    private void AddHalo(WorldView view, in Lamp lamp, float radius, float strength)
    {
        var pixels = radius * view.PixelsPerUnit(lamp.Place);
        quads.Add(0, new(view.ToScreen(lamp.Place), new(pixels, 0), new(0, pixels), Vector2.Zero, Vector2.One,
            PackedColour.From(new(lamp.Colour * strength, 1)), default));
    }

    private void DrawHalos(WorldView view)
    {
        Gpu.Blend(BlendMode.AddColors);
        quads.Draw(haloShader, view.Width, view.Height);
        Gpu.Blend(null);
    }

    /// <summary>A shaking camera gets the picture of its seat, moved by so many pixels to the right and up.</summary>
    private RenderTarget? Find(WorldView view, out Vector2 shift)
    {
        shift = Vector2.Zero;
        foreach (var still in stills)
            if (still.View.ViewProjection == view.ViewProjection
                && still.View.Width == view.Width && still.View.Height == view.Height)
                return still.Picture;
        foreach (var still in stills)
            if (still.View.Width == view.Width && still.View.Height == view.Height && IsMoved(still.View, view, out shift))
                return still.Picture;
        return null;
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

    /// <summary>A camera that has come a little closer gets the picture of its seat, enlarged.</summary>
    private bool TryEnlarge(WorldView view)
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
            enlarged ??= new RenderTarget(view.Width, view.Height);
            var size = new Vector2(view.Width, view.Height);
            Vector2 from = -corner / zoom / size, to = (size - corner) / zoom / size;
            enlarged.Resume();
            Gpu.Begin();
            quads.Add(still.Picture.Texture.Id, new(size / 2, new(size.X / 2, 0), new(0, size.Y / 2),
                new(from.X, 1 - from.Y), new(to.X, 1 - to.Y), PackedColour.White, default));
            quads.Draw(copyShader, view.Width, view.Height);
            Gpu.End();
            enlarged.End();
            return true;
        }
        return false;
    }

    /// <summary>Four samples a pixel, twice the size: edges come out perfect.</summary>
    private IEnumerable<Task?> Bake(WorldView view)
    {
        var enlarged = view.Enlarged(2);
        var rows = (view.Height + Bands - 1) / Bands;
        using var band = new RenderTarget(enlarged.Width, rows * 2, samples: 4);
        yield return null;
        var still = new RenderTarget(view.Width, view.Height);
        var isDone = false;
        try
        {
            foreach (var step in BakeBands(view, enlarged, rows, band, still))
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

    private void Keep(in Still still)
    {
        if (stills.Count == MostStills)
        {
            stills[0].Picture.Dispose();
            stills.RemoveAt(0);
        }
        stills.Add(still);
    }

    private IEnumerable<Task?> BakeBands(WorldView view, WorldView enlarged, int rows, RenderTarget band, RenderTarget still)
    {
        for (var from = 0; from < view.Height; from += rows)
        {
            band.Begin();
            Rlgl.Viewport(0, -from * 2, enlarged.Width, enlarged.Height);
            Gpu.Begin();
            DrawLive(enlarged, 0, isStill: true);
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

    private void DrawStill(RenderTarget still, Vector2 shift, WorldView view, float time)
    {
        Gpu.Blend(null);
        stillShader.Use();
        stillShader.Set("shift", shift);
        stillShader.Set("texture0", 0, still.Texture.Id);
        stillShader.Fill();
        markedShader.Use();
        markedShader.Set("shift", shift);
        markedShader.Set("toGround", view.ToGroundMatrix());
        SetMarks(markedShader, GroundMarks.Area);
        marks.AddCovered(view, quads, still.Texture.Id);
        quads.Draw(markedShader, view.Width, view.Height);
        DrawWater(view, time, still, shift);
    }

    private void Tone()
    {
        const int destinationColour = 0x306, sourceColour = 0x300, add = 0x8006;
        Rlgl.ColorMask(true, true, true, false);
        Rlgl.SetBlendFactors(destinationColour, sourceColour, add);
        Gpu.Blend(BlendMode.Custom);
        toneShader.Use();
        toneShader.Fill();
        Gpu.Blend(null);
        Rlgl.ColorMask(true, true, true, true);
    }

    private void DrawScenery(WorldView view, Vector4 marked)
    {
        sceneryShader.Use();
        sceneryShader.Set("viewProjection", view.ViewProjection);
        sceneryShader.Set("eye", view.Eye);
        sceneryShader.Set("toLight", palette.Sun);
        sceneryShader.Set("haze", look.Haze);
        SetMarks(sceneryShader, marked);
        foreach (var mesh in scenery)
            mesh.Draw();
    }

    private void DrawGround(WorldView view, Vector4 marked)
    {
        groundShader.Use();
        groundShader.Set("viewProjection", view.ViewProjection);
        groundShader.Set("painting", 0, ground.Id);
        groundShader.Set("painted", GroundPainting.Area);
        SetMarks(groundShader, marked);
        groundMesh?.Draw();
    }

    private void DrawWater(WorldView view, float time, RenderTarget? still, Vector2 shift)
    {
        waterShader.Use();
        waterShader.Set("viewProjection", view.ViewProjection);
        waterShader.Set("time", time);
        waterShader.Set("deep", look.Deep);
        waterShader.Set("shallow", look.Shallow);
        waterShader.Set("sparkle", look.Sparkle);
        waterShader.Set("foam", look.Foam);
        waterShader.Set("haze", look.Haze);
        waterShader.Set("bridges", bridges);
        waterShader.Set("shift", shift);
        waterShader.Set("isStill", still is null ? 0f : 1);
        if (still is not null)
            waterShader.Set("still", 0, still.Texture.Id);
        waterMesh?.Draw();
    }

    /// <summary>In an area without size there are no marks.</summary>
    private void SetMarks(ShaderProgram shader, Vector4 area)
    {
        shader.Set("marks", 1, marks.Texture);
        shader.Set("area", area);
        shader.Set("ring0", palette.Teams[0].Ring);
        shader.Set("ring1", palette.Teams[1].Ring);
    }
}
