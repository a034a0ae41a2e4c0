using System.Numerics;

namespace Quorvex;

/// <summary>A figure posed for its card. Two layers: the figure may break out of the card's frame at the top.</summary>
public readonly record struct CardPicture(Texture Backdrop, Texture Figure)
{
    /// <summary>The figure's layer is larger than the card by this factor.</summary>
    public const float Overhang = 1.2f;

    /// <summary>Its middle lies above that of the card by this share of the card's height.</summary>
    public const float Lift = .05f;
}

/// <summary>Paints the pictures of the cards from the units' own figures, before a backdrop of their race.</summary>
internal sealed class CardPainter(ArtFolder art) : IDisposable
{
    private const float Pitch = 24 * MathF.PI / 180, FieldOfView = 10.5f;

    private readonly FigureMeshStore meshes = new();
    private readonly ShaderProgram backdropShader = new(art, "screen", "backdrop");
    private readonly Dictionary<(string Race, int Width, int Height), Texture> backdrops = [];
    private readonly Dictionary<(FigureModel, Team, int Width, int Height), CardPicture> pictures = [];
    private LiveUnits? painter;

    /// <summary>The size is that of the card's window in pixels. Each picture is painted once.</summary>
    public CardPicture Paint(FigureModel figure, Team team, int width, int height)
    {
        if (!pictures.TryGetValue((figure, team, width, height), out var picture))
        {
            picture = new(Backdrop(figure.Race, width, height), PaintFigure(figure, team, width, height));
            pictures[(figure, team, width, height)] = picture;
            meshes.Clear(); // close-ups are large, and not needed again
        }
        return picture;
    }

    /// <summary>One picture serves all cards of a race.</summary>
    public Texture Backdrop(string race, int width, int height)
    {
        if (backdrops.TryGetValue((race, width, height), out var known))
            return known;
        var colours = art.Palette.Backdrops.GetValueOrDefault(race, new(new(.8f), new(.5f)));
        var target = new RenderTarget(width, height);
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
        painter ??= new(art, meshes) { IsCutOut = true, Detail = MeshDetail.Close, ToLight = art.Palette.Studio };
        painter.InkWidth = MathF.Max(1.3f, width / 140f);
        var target = new RenderTarget((int)(width * CardPicture.Overhang), (int)(height * CardPicture.Overhang), samples: 4);
        float tall = figure.Height * figure.Scale, breadth = figure.Radius * figure.Scale * 1.75f;
        var middle = new Vector3(0, tall * .52f + figure.Hover * figure.Scale, 0);
        var distance = 8.7f * MathF.Max(tall, breadth) / figure.Card.Zoom;
        var away = new Vector3(0, MathF.Sin(Pitch), -MathF.Cos(Pitch)) * distance;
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
        var texture = target.Finish();
        var picture = new Texture(texture.Id, texture.Width, texture.Height, upsideDown: true);
        picture.Own(texture.Id);
        return picture;
    }
}
