using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// <summary>
/// <summary>
/// <summary>
/// <summary>
/// With a graphics card every unit is a mesh and what glows blooms. Without one units are cached pictures, and the frame
/// goes straight to the screen.
/// &amp;amp;amp;lt;/summary&amp;amp;amp;gt;
/// &amp;amp;lt;/summary&amp;amp;gt;
/// &amp;lt;/summary&amp;gt;
/// &lt;/summary&gt;
/// </summary>
public enum UnitDrawing { Meshes, Sprites }

/// <summary>Puts a frame of the battle together: the stage, units on it, effects below and above them.</summary>
public sealed class Battlefield : IDisposable
{
    private readonly ArtFolder art;
    private readonly MeshCache cache;
    private readonly FigureMeshStore meshes = new();
    private readonly GroundMarks marks;
    private readonly EffectPainter effectPainter;
    private readonly IUnitRenderer renderer;
    private readonly RenderTarget? scene;
    private readonly Bloom? bloom;
    private readonly List<UnitState> fromFarToNear = [];
    private StageView? stage;

    /// <summary>The view is that of a player's seat: pictures are made for its size and angle.</summary>
    public Battlefield(ArtFolder art, MeshCache cache, WorldView seat, UnitDrawing drawing)
    {
        (this.art, this.cache) = (art, cache);
        marks = new GroundMarks(art);
        effectPainter = new EffectPainter(art);
        renderer = drawing == UnitDrawing.Meshes ? new LiveUnits(art, meshes) : new SpriteUnits(art, meshes, Facing(seat));
        if (!renderer.MarksGlow)
            return;
        scene = new RenderTarget(seat.Width, seat.Height, samples: 4);
        bloom = new Bloom(art, seat.Width, seat.Height);
    }

    /// <summary>Null without a sprite cache.</summary>
    internal SpriteUnits? Sprites => renderer as SpriteUnits;

    /// <summary>The cores stand on plots of stone, given by x and z. Without a name there is no stage.</summary>
    public void SetStage(string? name, IEnumerable<Vector2> cores, WorldView seat)
    {
        stage?.Dispose();
        stage = null;
        if (name == null)
            return;
        bool isTurned = seat.IsFromBehind;
        stage = new StageView(art, new StageModel(art, name, cache), marks, cores.Select(core => isTurned ? -core : core), 44);
        stage.Prepare(Facing(seat));
    }

    /// <param name="view">From where the field is seen.</param>
    /// <param name="units">All that stands or flies over the field.</param>
    /// <param name="effects">All effects.</param>
    /// <param name="time">Moves the water, in seconds.</param>
    /// <param name="drawGround">Draws what lies on the ground, below the figures.</param>
    public void Draw(WorldView view, IReadOnlyList<UnitState> units, IReadOnlyList<EffectState> effects, float time,
        Action<WorldView>? drawGround = null)
    {
        WorldView seat = view;
        bool isTurned = view.IsFromBehind;
        view = Facing(view);
        DrawUnits(units, isTurned);
        for (int i = 0; i < effects.Count; i++)
            effectPainter.Add(isTurned ? effects[i].Turned() : effects[i], view, withGlow: renderer.MarksGlow);
        marks.Draw(fromFarToNear, renderer);
        stage?.Settle(view);

        scene?.Begin();
        Gpu.Begin();
        stage?.Draw(view, time);
        if (drawGround != null)
        {
            Rlgl.ColorMask(true, true, true, false); // the picture's alpha tells what glows
            drawGround(seat);
            Rlgl.ColorMask(true, true, true, true);
            Gpu.Begin();
        }
        effectPainter.DrawUnder(view);
        renderer.ShowFigures(view);
        effectPainter.DrawOver(view);
        Gpu.End();
        scene?.End();
        bloom?.Show(scene!, effectPainter, view);
    }

    public void Dispose()
    {
        stage?.Dispose();
        bloom?.Dispose();
        scene?.Dispose();
        renderer.Dispose();
        effectPainter.Dispose();
        marks.Dispose();
        meshes.Dispose();
    }

    /// <summary>
    /// <summary>
    /// <summary>
    /// <summary>
    /// <summary>
    /// Stage, light and pictures are made for the player of side 0; for the other one the field itself is turned.
    /// &amp;amp;amp;lt;/summary&amp;amp;amp;gt;
    /// &amp;amp;lt;/summary&amp;amp;gt;
    /// &amp;lt;/summary&amp;gt;
    /// &lt;/summary&gt;
    /// </summary>
    private static WorldView Facing(WorldView view) => view.IsFromBehind ? view.Turned() : view;

    private void DrawUnits(IReadOnlyList<UnitState> units, bool isTurned)
    {
        fromFarToNear.Clear();
        for (int i = 0; i < units.Count; i++)
        {
            UnitState unit = units[i];
            unit.Place = isTurned ? new(-unit.Position.X, unit.Position.Y, -unit.Position.Z) : unit.Position;
            unit.Facing = isTurned ? unit.Heading + 180 : unit.Heading;
            fromFarToNear.Add(unit);
        }
        fromFarToNear.Sort(static (a, b) => b.Place.Z.CompareTo(a.Place.Z));
        foreach (UnitState unit in fromFarToNear)
            renderer.Draw(unit);
        renderer.Prepare();
    }
}
