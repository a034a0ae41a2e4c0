using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// With a graphics card every unit is a mesh and what glows blooms. Without one units are cached pictures, and the frame
/// goes straight to the screen.
/// </summary>
public enum UnitDrawing { Meshes, Sprites }

/// <summary>Puts a frame of the battle together: the stage, units on it, effects below and above them.</summary>
internal sealed class Battlefield : IDisposable
{
    private const int GroundPixelsPerCell = 44;

    private readonly ArtFolder art;
    private readonly MeshCache cache;
    private readonly FigureMeshStore meshes = new();
    private readonly GroundMarks marks;
    private readonly IUnitRenderer renderer;
    private readonly RenderTarget? scene;
    private readonly Bloom? bloom;
    private readonly List<UnitState> fromFarToNear = [];
    private readonly List<Rect> whole = [default];
    private StageView? stage;
    private string? stageName;
    private Vector2[] plots = [];

    /// <summary>The seat is that of a player: pictures are made for its size and angle.</summary>
    public Battlefield(ArtFolder art, MeshCache cache, EffectAtlas shapes, WorldView seat, UnitDrawing drawing)
    {
        (this.art, this.cache, Width, Height) = (art, cache, seat.Width, seat.Height);
        marks = new GroundMarks(art);
        Effects = new EffectPainter(art, shapes);
        renderer = drawing == UnitDrawing.Meshes ? new LiveUnits(art, meshes) : new SpriteUnits(art, meshes, Facing(seat));
        if (!renderer.MarksGlow)
            return;
        scene = new RenderTarget(seat.Width, seat.Height, samples: 4);
        bloom = new Bloom(art, seat.Width, seat.Height);
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Takes what else is to be drawn above the figures of the next frame.</summary>
    public EffectPainter Effects { get; }

    /// <summary>Null where units are meshes.</summary>
    public SpriteCache? Sprites => (renderer as SpriteUnits)?.Cache;

    /// <summary>
    /// Makes a stage in steps of a few milliseconds; those that are tasks want to be waited for. The cores stand on plots of
    /// stone, given by x and z. Without a name there is no stage; the same one as before is kept.
    /// </summary>
    public IEnumerable<Task?> LoadStage(string? name, IEnumerable<Vector2> cores, WorldView seat)
    {
        Vector2[] seen = [.. seat.IsFromBehind ? cores.Select(core => -core) : cores];
        if (stage is not null && name == stageName && seen.SequenceEqual(plots))
        {
            while (Sprites?.TryOpen() == true)
                yield return null;
            foreach (var step in stage.Prepare(Facing(seat)))
                yield return step;
            yield break;
        }
        stage?.Dispose();
        stage = null;
        (stageName, plots) = (name, seen);
        if (name is null)
            yield break;
        var modelTask = Task.Run(() => new StageModel(art, name, cache));
        yield return modelTask;
        var model = modelTask.Result;
        var groundTask = Task.Run(() => GroundPainting.Paint(art, model.Look, GroundPixelsPerCell, seen, model.Props));
        var skyTask = Task.Run(() => GroundPainting.PaintSky(art, model.Look));
        while (Sprites?.TryOpen() == true) // the painting takes longer than that
            yield return null;
        (renderer as SpriteUnits)?.Warm();
        yield return groundTask;
        yield return skyTask;
        using SKBitmap ground = groundTask.Result, sky = skyTask.Result;
        var made = new StageView(art, model, marks, ground, sky);
        try
        {
            yield return null;
            foreach (var step in made.Prepare(Facing(seat)))
                yield return step;
            stage = made;
        }
        finally
        {
            if (stage != made) // given up on the way
                made.Dispose();
        }
    }

    /// <param name="seat">From where the field is seen.</param>
    /// <param name="units">All that stands on the field or flies over it.</param>
    /// <param name="effects">All effects.</param>
    /// <param name="time">Moves the water, in seconds.</param>
    /// <param name="drawBelow">Draws more of the scene below the figures.</param>
    /// <param name="drawAbove">Draws more of the scene above them.</param>
    /// <param name="output">Takes the picture in place of the screen.</param>
    /// <param name="changes">Knows what else is seen on the screen, and learns what the field shows; null draws everything.</param>
    /// <returns>What has been drawn anew, null for everything. All else still shows the last frame.</returns>
    public List<Rect>? Draw(WorldView seat, List<UnitState> units, IReadOnlyList<EffectState> effects, float time,
        Action<WorldView>? drawBelow = null, Action<WorldView>? drawAbove = null, RenderTarget? output = null, ChangedAreas? changes = null)
    {
        var view = Facing(seat);
        Take(units, seat.IsFromBehind, view);
        for (var i = 0; i < effects.Count; i++)
            Effects.Add(seat.IsFromBehind ? effects[i].Turned() : effects[i], view, withGlow: renderer.MarksGlow);
        marks.Draw(fromFarToNear, renderer);
        stage?.Settle(view);

        if ((scene ?? output) is { } target)
        {
            changes?.Forget();
            target.Begin();
            DrawAll(seat, view, time, drawBelow, drawAbove);
            target.End();
            bloom?.Show(scene!, Effects, view, output);
            Effects.Clear();
            return null;
        }
        var areas = changes is null ? null : FindChanged(changes, view, time);
        whole[0] = new(0, 0, view.Width, view.Height);
        foreach (var area in areas ?? whole)
        {
            CanvasRenderer.Cut(area);
            // A picture of the stage comes over everything, and nothing asks for depth: without a graphics card clearing takes a third of the frame.
            if (stage?.IsStill != true || MeshRenderer.All.Count > 0)
                Rlgl.ClearScreenBuffers();
            DrawAll(seat, view, time, drawBelow, drawAbove);
        }
        Rlgl.DisableScissorTest();
        Effects.Clear();
        return areas;
    }

    public void Dispose()
    {
        stage?.Dispose();
        bloom?.Dispose();
        scene?.Dispose();
        renderer.Dispose();
        Effects.Dispose();
        marks.Dispose();
        meshes.Dispose();
    }

    private void DrawAll(WorldView seat, WorldView view, float time, Action<WorldView>? drawBelow, Action<WorldView>? drawAbove)
    {
        Gpu.Begin();
        stage?.Draw(view, time);
        DrawMore(drawBelow, seat);
        Effects.DrawUnder(view);
        renderer.ShowFigures(view);
        DrawMore(drawAbove, seat);
        Effects.DrawOver(view);
        Gpu.End();
    }

    /// <summary>Null where most has changed.</summary>
    private List<Rect>? FindChanged(ChangedAreas changes, WorldView view, float time)
    {
        if (stage is null || stage.StillNumber(view) is not (> 0 and var still))
        {
            changes.Forget();
            return null;
        }
        stage.AddTo(changes, view, time);
        marks.AddTo(changes, view);
        Effects.AddTo(changes, view.Height);
        (renderer as SpriteUnits)?.AddTo(changes, view.Height);
        var areas = changes.End(still);
        return changes.IsMost ? null : areas;
    }

    private static void DrawMore(Action<WorldView>? draw, WorldView seat)
    {
        if (draw is null)
            return;
        Rlgl.ColorMask(true, true, true, false); // the picture's alpha tells what glows
        draw(seat);
        Rlgl.ColorMask(true, true, true, true);
        Gpu.Begin();
    }

    /// <summary>
    /// Stage, light and pictures are made for the player of side 0; for the other one the field itself is turned.
    /// </summary>
    private static WorldView Facing(WorldView seat) => seat.IsFromBehind ? seat.Turned() : seat;

    private void Take(List<UnitState> units, bool isTurned, WorldView view)
    {
        fromFarToNear.Clear();
        foreach (var unit in units)
        {
            unit.Place = isTurned ? new(-unit.Position.X, unit.Position.Y, -unit.Position.Z) : unit.Position;
            unit.Facing = isTurned ? unit.Heading + 180 : unit.Heading;
            fromFarToNear.Add(unit);
        }
        // A preview shows where a card would go: nothing may hide it.
        fromFarToNear.Sort(static (a, b) => (a.Look == UnitLook.Preview, -a.Place.Z).CompareTo((b.Look == UnitLook.Preview, -b.Place.Z)));
        foreach (var unit in fromFarToNear)
            renderer.Draw(unit);
        renderer.Prepare(view);
    }
}
