using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Quorvex;

/// <summary>Draws a stage: all of it from its meshes, or only what moves and marks over a still picture of it.</summary>
internal sealed class StagePainter : IDisposable
{
    /// <summary>As the water's shader knows them.</summary>
    private const int MostBridges = 4;

    /// <summary>Width by height of what the sky is painted for.</summary>
    private const float SkyShape = 9 / 16f;

    /// <summary>From where it is painted: the ground beside the board and the shadows on it are part of it.</summary>
    private static readonly Matrix4x4 SkySeat =
        Matrix4x4.CreateRotationX(float.DegreesToRadians(54.03f)) * Matrix4x4.CreateTranslation(0, 51.8f, -41.6f);

    /// <summary>Where the painting ends nearer to the middle, as a share of half the window, the board would stand there once more.</summary>
    private const float NearestMirror = .64f;

    private const int CullFront = 0, CullBack = 1;

    private readonly GroundMarks marks;
    private readonly ArtPalette palette;
    private readonly StageLook look;
    private readonly StageLamps lamps;
    private readonly Vector2[] bridges = new Vector2[MostBridges];
    private readonly Texture2D ground, sky;
    private readonly ShaderProgram skyShader, groundShader, sceneryShader, waterShader, stillShader, markedShader, toneShader;
    private readonly GpuMesh? groundMesh, waterMesh;
    private readonly GpuMesh[] scenery;
    private readonly QuadBatch quads = new();
    private readonly MeshData? water;
    private Matrix4x4 waterView;
    private Rect[] waterAreas = [];

    public StagePainter(ArtFolder art, StageModel model, GroundMarks marks, SKBitmap ground, SKBitmap sky)
    {
        this.marks = marks;
        palette = art.Palette;
        look = model.Look;
        lamps = new(art, look.Lamps);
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
        toneShader = new ShaderProgram(art, "screen", "tone");
        groundMesh = model.Ground is null ? null : GpuMesh.Load(model.Ground);
        water = model.Water;
        waterMesh = water is null ? null : GpuMesh.Load(water);
        scenery = model.Scenery.Select(mesh => GpuMesh.Load(mesh)).ToArray();
    }

    /// <summary>Notes what moves: water and lamps, as long as time goes on.</summary>
    public void AddTo(ChangedAreas changes, WorldView view, float time)
    {
        var moment = (ulong)BitConverter.SingleToUInt32Bits(time);
        if (waterView != view.ViewProjection)
            (waterView, waterAreas) = (view.ViewProjection, FindWater(view));
        foreach (var area in waterAreas)
            changes.Add(area, moment);
        lamps.AddTo(changes, view, moment);
    }

    /// <summary>As the window shows it while the camera moves.</summary>
    public void Draw(WorldView view, float time)
    {
        DrawAll(view, time, isStill: false);
        Tone();
        lamps.DrawFlames(view, time);
    }

    /// <summary>For a still picture, which has no marks and keeps in alpha what a pixel shows.</summary>
    public void DrawStill(WorldView view) => DrawAll(view, 0, isStill: true);

    /// <summary>A still picture, so many pixels further to the right and up, with all that moves in it.</summary>
    public void DrawOver(RenderTarget still, Vector2 shift, WorldView view, float time)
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
        lamps.DrawFlames(view, time);
    }

    public void Dispose()
    {
        ShaderProgram[] shaders = [skyShader, groundShader, sceneryShader, waterShader, stillShader, markedShader, toneShader];
        foreach (var shader in shaders)
            shader.Dispose();
        foreach (var mesh in scenery)
            mesh.Dispose();
        lamps.Dispose();
        quads.Dispose();
        groundMesh?.Dispose();
        waterMesh?.Dispose();
        Raylib.UnloadTexture(ground);
        Raylib.UnloadTexture(sky);
    }

    private void DrawAll(WorldView view, float time, bool isStill)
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
        lamps.Draw(view);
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
        DrawMirroredScenery(view);
    }

    /// <summary>
    /// A window that is wider than the sky's painting shows the sides of it mirrored, with the shadows of what stands there: so
    /// those things stand there once more.
    /// </summary>
    private void DrawMirroredScenery(WorldView view)
    {
        var edge = (float)sky.Width / sky.Height * view.Height / view.Width;
        if (edge is >= 1 or < NearestMirror)
            return;
        Rlgl.SetCullFace(CullFront); // in a mirror all triangles turn round
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            sceneryShader.Set("viewProjection", view.ViewProjection * (Matrix4x4.Identity with { M11 = -1, M41 = 2 * edge * side }));
            foreach (var mesh in scenery)
                mesh.Draw();
        }
        Rlgl.SetCullFace(CullBack);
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

    /// <summary>In an area without size there are no marks.</summary>
    private void SetMarks(ShaderProgram shader, Vector4 area)
    {
        shader.Set("marks", 1, marks.Texture);
        shader.Set("area", area);
        shader.Set("ring0", palette.Teams[0].Ring);
        shader.Set("ring1", palette.Teams[1].Ring);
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
}
