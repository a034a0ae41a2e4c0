using System.Numerics;

namespace Quorvex;

/// <summary>What a cached picture shows. The heading is in degrees, the frame a step of the clip.</summary>
internal readonly record struct SpriteKey(FigureModel Figure, Team Team, UnitLook Look, MotionClip Clip, int Heading, int Frame);

internal readonly record struct CachedSprite(Cutting Figure, Cutting Shadow);

/// <summary>
/// Draws figures as meshes and keeps their pictures and shadows in the atlas. The canvas is only cleared when it is full:
/// clearing and switching targets would take longer than the drawing. It is drawn at twice the size, which makes smooth
/// edges for a third of what several samples a pixel cost.
/// </summary>
internal sealed class SpritePainter(ArtFolder art, FigureMeshStore meshes, SpriteAtlas atlas) : IDisposable
{
    /// <summary>Has room for the largest figure and its shadow, whatever they are.</summary>
    private static readonly int CanvasSize = Shelves.SideForFour(SpriteAtlas.Largest);

    /// <summary>Room for the ink line and smooth edges.</summary>
    private const int Margin = 3;

    /// <summary>Where figures are painted. Everywhere else they are scaled.</summary>
    public static readonly Vector3 Home = new(0, 0, -4);

    /// <summary>A piece of the canvas, counted from the upper left corner.</summary>
    private readonly record struct Piece(int X, int Y, int Width, int Height, Vector2 Foot)
    {
        public Vector2 Place => new Vector2(X, Y) + Foot;
    }

    private readonly LiveUnits painter = new(art, meshes) { IsCutOut = true };
    private RenderTarget? canvas;
    private readonly Shelves shelves = new(CanvasSize, CanvasSize);
    private readonly UnitState unit = new() { Figure = null!, Clip = null!, Place = Home };
    private readonly List<(Piece Figure, Piece Shadow)> painted = [];

    /// <summary>Makes the canvas, which takes longer than a frame has; false when it is there.</summary>
    public bool TryOpen()
    {
        if (canvas is not null)
            return false;
        canvas = new(CanvasSize * 2, CanvasSize * 2, hasDepth: true);
        Clear();
        return true;
    }

    /// <summary>As many as the canvas and the atlas have room for; none when the atlas is full.</summary>
    public void Paint(List<SpriteKey> keys, WorldView view, List<CachedSprite> sprites)
    {
        TryOpen();
        PaintCanvas(keys, view);
        if (painted.Count == 0)
        {
            Clear();
            PaintCanvas(keys, view);
        }
        foreach (var (figure, shadow) in painted)
            if (TryKeep(figure, out var keptFigure) && TryKeep(shadow, out var keptShadow))
                sprites.Add(new(keptFigure, keptShadow));
            else
                break;
        atlas.Fill();
    }

    public void Dispose()
    {
        painter.Dispose();
        canvas?.Dispose();
    }

    private void Clear()
    {
        canvas!.Begin();
        RenderTarget.Pause();
        shelves.Clear();
    }

    private void PaintCanvas(List<SpriteKey> keys, WorldView view)
    {
        painted.Clear();
        canvas!.Resume();
        Gpu.Begin();
        while (painted.Count < keys.Count && TryPaint(keys[painted.Count], view))
        {
        }
        Gpu.End();
        RenderTarget.Pause();
    }

    private bool TryPaint(in SpriteKey key, WorldView view)
    {
        (unit.Figure, unit.Team, unit.Look) = (key.Figure, key.Team, key.Look);
        (unit.Clip, unit.Time, unit.Facing) = (key.Clip, (float)key.Frame / key.Clip.Frames, key.Heading);
        unit.Pose.Solve(unit);
        if (!TryPlace(MeasureShadow(), out var shadow) || !TryPlace(MeasureFigure(view), out var figure))
            return false;

        painter.Draw(unit);
        var cell = GroundMarks.ToPixels(1);
        var corner = new Vector2(Home.X - shadow.Place.X / cell, Home.Z - (CanvasSize - shadow.Place.Y) / cell);
        painter.MarkedArea = GroundMarks.AreaFrom(corner, new(CanvasSize / cell));
        painter.ShowShadows(null);

        painter.ShowFigures(view.Zoomed(Home, 1, CanvasSize, CanvasSize, figure.Place));
        painted.Add((figure, shadow));
        return true;
    }

    private bool TryPlace(Box box, out Piece piece)
    {
        var (from, to) = (Floor(box.From) - new Vector2(Margin), Floor(box.To) + new Vector2(Margin + 1));
        var width = Math.Clamp((int)(to.X - from.X), 1, SpriteAtlas.Largest);
        var height = Math.Clamp((int)(to.Y - from.Y), 1, SpriteAtlas.Largest);
        var hasRoom = shelves.TryPlace(width, height, out var place);
        piece = new(place.X, place.Y, width, height, -from);
        return hasRoom;
    }

    private bool TryKeep(in Piece piece, out Cutting kept)
    {
        Vector2 from = new(piece.X, CanvasSize - piece.Y), to = new(piece.X + piece.Width, CanvasSize - piece.Y - piece.Height);
        return atlas.TryKeep(canvas!.Texture.Id, from / CanvasSize, to / CanvasSize, piece.Width, piece.Height, piece.Foot, out kept);
    }

    /// <summary>Around the foot, in pixels.</summary>
    private Box MeasureShadow()
    {
        var light = art.Palette.Sun / art.Palette.Sun.Y;
        var box = Box.Empty;
        foreach (ref readonly var vertex in unit.Figure.Meshes.Shadow.Vertices.AsSpan())
        {
            var place = unit.Pose.Apply(vertex.Part, vertex.Position);
            var ground = place - light * place.Y - Home;
            box = box.With(new Vector2(ground.X, -ground.Z) * GroundMarks.ToPixels(1));
        }
        return box;
    }

    private Box MeasureFigure(WorldView view)
    {
        var foot = view.ToScreen(Home);
        var box = Box.Empty;
        foreach (ref readonly var vertex in unit.Figure.Meshes.Battle.Vertices.AsSpan())
            box = box.With(view.ToScreen(unit.Pose.Apply(vertex.Part, vertex.Position)) - foot);
        return box;
    }

    private static Vector2 Floor(Vector2 value) => new(MathF.Floor(value.X), MathF.Floor(value.Y));

    private readonly record struct Box(Vector2 From, Vector2 To)
    {
        public static readonly Box Empty = new(new(float.MaxValue), new(float.MinValue));

        public Box With(Vector2 pixel) => new(Vector2.Min(From, pixel), Vector2.Max(To, pixel));
    }
}
