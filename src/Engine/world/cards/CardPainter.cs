using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>A figure posed for its card. Two layers: the figure may break out of the card's frame at the top.</summary>
public readonly record struct CardPicture(Texture Backdrop, Texture Figure);

/// <summary>Paints the pictures of the cards from the units' own figures, before a backdrop of their race.</summary>
public sealed class CardPainter(ArtFolder art) : IDisposable
{
    /// <summary>The figure's layer is larger than the card by this factor, and has the same middle.</summary>
    public const float Overhang = 1.2f;

    /// <summary>By this share of the card's height the figure's layer lies above the card's middle.</summary>
    public const float Lift = .05f;

    private const float Pitch = 24 * MathF.PI / 180, FieldOfView = 10.5f;

    private readonly FigureMeshStore meshes = new();
    private readonly ShaderProgram backdropShader = new(art, "screen", "backdrop");
    private readonly Dictionary<(string Race, int Width, int Height), Texture> backdrops = [];
    private LiveUnits? painter;

    /// <summary>The size is that of the card's window in pixels.</summary>
    public CardPicture Paint(FigureModel figure, Team team, int width, int height) =>
        new(Backdrop(figure.Race, width, height), PaintFigure(figure, team, width, height));

    /// <summary>One picture serves all cards of a race.</summary>
    public Texture Backdrop(string race, int width, int height)
    {
        if (backdrops.TryGetValue((race, width, height), out Texture? known))
            return known;
        Backdrop colours = art.Palette.Backdrops.GetValueOrDefault(race, new(new(.8f), new(.5f)));
        RenderTarget target = new(width, height);
        target.Begin();
        Gpu.Begin();
        backdropShader.Use();
        backdropShader.Set("light", colours.Light);
        backdropShader.Set("dark", colours.Dark);
        backdropShader.Set("aspect", (float)height / width);
        backdropShader.Fill();
        Gpu.End();
        return backdrops[(race, width, height)] = Finish(target);
    }

    public void Dispose()
    {
        painter?.Dispose();
        backdropShader.Dispose();
        meshes.Dispose();
    }

    private Texture PaintFigure(FigureModel figure, Team team, int width, int height)
    {
        painter ??= new(art, meshes) { IsCutOut = true, Detail = MeshDetail.Close, ToLight = art.Palette.Studio, InkWidth = 2 };
        RenderTarget target = new((int)(width * Overhang), (int)(height * Overhang), samples: 4);
        float tall = figure.Height * figure.Scale, breadth = figure.Radius * figure.Scale * 1.75f;
        Vector3 middle = new(0, tall * .52f + figure.Hover * figure.Scale, 0);
        float distance = 8.7f * MathF.Max(tall, breadth) / figure.Card.Zoom;
        Vector3 away = new Vector3(0, MathF.Sin(Pitch), -MathF.Cos(Pitch)) * distance;
        painter.Draw(new UnitState
        {
            Figure = figure,
            Team = team,
            Facing = 180 + figure.Card.Turn,
            Clip = figure.Card.Clip,
            Time = figure.Card.Time,
        });
        target.Begin();
        Gpu.Begin();
        painter.ShowFigures(WorldView.LookAt(middle + away, middle, FieldOfView, target.Width, target.Height));
        Gpu.End();
        return Finish(target);
    }

    private static Texture Finish(RenderTarget target)
    {
        Texture2D texture = target.Finish();
        Texture picture = new(texture.Id, texture.Width, texture.Height, upsideDown: true);
        picture.Own(texture.Id);
        return picture;
    }
}
