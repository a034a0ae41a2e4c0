using System.Numerics;

namespace Quorvex;

/// <summary>What a cached picture shows. The heading is in degrees, the frame a step of the clip.</summary>
internal readonly record struct SpriteKey(FigureModel Figure, Team Team, UnitLook Look, MotionClip Clip, int Heading, int Frame);

internal readonly record struct CachedSprite(Cutting Figure, Cutting Shadow);

/// <summary>Draws a figure in one pose as a mesh and keeps the picture and its shadow in the atlas.</summary>
internal sealed class SpritePainter(ArtFolder art, FigureMeshStore meshes, SpriteAtlas atlas) : IDisposable
{
    /// <summary>Room for the ink line and smooth edges.</summary>
    private const int Margin = 3;

    /// <summary>Where figures are painted. Everywhere else they are scaled.</summary>
    public static readonly Vector3 Home = new(0, 0, -4);

    private readonly LiveUnits painter = new(art, meshes) { IsCutOut = true };
    private readonly RenderTarget canvas = new(SpriteAtlas.Largest, SpriteAtlas.Largest, samples: 4);

    /// <summary>The atlas must have room.</summary>
    public CachedSprite Paint(in SpriteKey key, WorldView view)
    {
        UnitState unit = new()
        {
            Figure = key.Figure,
            Team = key.Team,
            Look = key.Look,
            Clip = key.Clip,
            Time = (float)key.Frame / key.Clip.Frames,
            Place = Home,
            Facing = key.Heading,
        };
        painter.Draw(unit);
        Cutting shadow = PaintShadow(unit);
        return new(PaintFigure(unit, view), shadow);
    }

    public void Dispose()
    {
        painter.Dispose();
        canvas.Dispose();
    }

    private Cutting PaintShadow(UnitState unit)
    {
        float cells = canvas.Width / GroundMarks.ToPixels(1);
        Vector4 area = GroundMarks.AreaFrom(new Vector2(Home.X, Home.Z) - new Vector2(cells / 2), new(cells));
        Vector3 light = art.Palette.Sun / art.Palette.Sun.Y;
        Box box = new(canvas);
        Vector2 middle = new(canvas.Width / 2f);
        foreach (ref readonly PackedVertex vertex in unit.Figure.Meshes.Shadow.Vertices.AsSpan())
        {
            Vector3 place = unit.Pose.Apply(vertex.Part, vertex.Position);
            Vector3 ground = place - light * place.Y - Home;
            box.Add(middle + new Vector2(ground.X, -ground.Z) * GroundMarks.ToPixels(1));
        }
        Cutting cutting = atlas.Place(box.Width, box.Height, middle - box.Corner);
        painter.MarkedArea = area;
        canvas.Begin();
        Gpu.Begin();
        painter.ShowShadows();
        Gpu.End();
        atlas.Keep(canvas, (int)box.Corner.X, canvas.Height - (int)box.Corner.Y - box.Height, cutting);
        return cutting;
    }

    private Cutting PaintFigure(UnitState unit, WorldView view)
    {
        Vector2 foot = new(canvas.Width / 2f, canvas.Height * .8f);
        WorldView close = view.Zoomed(Home, 1, canvas.Width, canvas.Height, foot);
        Box box = new(canvas);
        foreach (ref readonly PackedVertex vertex in unit.Figure.Meshes.Battle.Vertices.AsSpan())
            box.Add(close.ToScreen(unit.Pose.Apply(vertex.Part, vertex.Position)));
        Cutting cutting = atlas.Place(box.Width, box.Height, foot - box.Corner);
        canvas.Begin();
        Gpu.Begin();
        painter.ShowFigures(close);
        Gpu.End();
        atlas.Keep(canvas, (int)box.Corner.X, canvas.Height - (int)box.Corner.Y - box.Height, cutting);
        return cutting;
    }

    /// <summary>The pixels that a drawing covers.</summary>
    private struct Box(RenderTarget canvas)
    {
        private readonly Vector2 limit = new(canvas.Width, canvas.Height);
        private Vector2 from = new(float.MaxValue), to = new(float.MinValue);

        public readonly Vector2 Corner => Vector2.Clamp(Floor(from) - new Vector2(Margin), Vector2.Zero, limit - Vector2.One);
        public readonly int Width => (int)(End.X - Corner.X);
        public readonly int Height => (int)(End.Y - Corner.Y);

        private readonly Vector2 End => Vector2.Clamp(Floor(to) + new Vector2(Margin + 1), Corner + Vector2.One, limit);

        public void Add(Vector2 pixel) => (from, to) = (Vector2.Min(from, pixel), Vector2.Max(to, pixel));

        private static Vector2 Floor(Vector2 value) => new(MathF.Floor(value.X), MathF.Floor(value.Y));
    }
}
