using System.Numerics;

namespace Quorvex;

/// <summary>Paints whole figures as they stand on a stage, seen a little from above.</summary>
internal sealed class FilmPainter : IDisposable
{
    private const float Pitch = 13 * MathF.PI / 180, FieldOfView = 10.5f;

    /// <summary>How much higher the picture is than the figure: arms and weapons go up, and a hop takes the head with it.</summary>
    private const float Room = 1.8f;

    /// <summary>So many radii count as a figure's height, if that is less: horns and wings stay on the stage.</summary>
    private const float Breadth = 3, Wingspan = 5.2f;

    /// <summary>The share of the picture that lies below the feet.</summary>
    private const float Ground = .125f;

    /// <summary>Flying figures are closer to the boards.</summary>
    private const float HighestHover = .25f;

    /// <summary>In pixels; larger pictures are stretched.</summary>
    private const int Largest = 512;

    private readonly FigureMeshStore meshes = new();
    private readonly LiveUnits painter;
    private RenderTarget? canvas;

    public FilmPainter(ArtFolder art) =>
        painter = new(art, meshes) { IsCutOut = true, Detail = MeshDetail.Close, ToLight = art.Palette.Studio };

    /// <param name="figure">Who moves.</param>
    /// <param name="team">Whose colours he wears.</param>
    /// <param name="clip">What he does.</param>
    /// <param name="turn">Degrees to the side; 0 looks at the viewer.</param>
    /// <param name="start">The second that is shown first.</param>
    /// <param name="side">Width and height of the pictures in pixels.</param>
    public FigureFilm Make(FigureModel figure, Team team, MotionClip clip, float turn, float start, int side)
    {
        side = Math.Min(side, Largest);
        var unit = new UnitState { Figure = figure, Team = team, Clip = clip, Facing = 180 + turn };
        return new(time =>
        {
            unit.Time = time;
            return Paint(unit, side);
        }, clip.Seconds, start);
    }

    public void Dispose()
    {
        canvas?.Dispose();
        painter.Dispose();
        meshes.Dispose();
    }

    private Texture Paint(UnitState unit, int side)
    {
        if (canvas?.Width != side)
        {
            canvas?.Dispose();
            canvas = new(side, side, samples: 4);
        }
        painter.InkWidth = side / 200f;
        var view = ViewOf(unit, side); // it also sets him down
        painter.Draw(unit);
        canvas.Begin();
        Gpu.Begin();
        painter.ShowFigures(view);
        Gpu.End();
        canvas.End();

        var picture = new RenderTarget(side, side);
        canvas.CopyTo(picture, 0, 0, side, side, 0, 0);
        var held = picture.Finish();
        var texture = new Texture(held.Id, side, side, upsideDown: true);
        texture.Own(held.Id);
        return texture;
    }

    private static WorldView ViewOf(UnitState unit, int side)
    {
        var figure = unit.Figure;
        float hover = figure.Hover * figure.Scale, height = figure.Height * figure.Scale;
        height = MathF.Max(height, figure.Radius * (hover > HighestHover ? Wingspan : Breadth) * figure.Scale);
        unit.Place = new(0, MathF.Min(hover, HighestHover) - hover, 0);
        var middle = new Vector3(0, (.5f - Ground) * Room * height, 0);
        var distance = Room * height / 2 / MathF.Tan(float.DegreesToRadians(FieldOfView / 2));
        return WorldView.LookAt(middle + new Vector3(0, MathF.Sin(Pitch), -MathF.Cos(Pitch)) * distance, middle, FieldOfView, side, side);
    }
}
