using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>How a figure lies on its card: it may break out of the card's frame at the top.</summary>
public static class CardPicture
{
    /// <summary>The figure's layer is larger than the card by this factor.</summary>
    public const float Overhang = 1.2f;

    /// <summary>Its middle lies above that of the card by this share of the card's height.</summary>
    public const float Lift = .05f;
}

/// <summary>Paints the pictures of the cards from the units' own figures.</summary>
internal sealed class CardPainter(ArtFolder art) : IDisposable
{
    private const float Pitch = 24 * MathF.PI / 180, FieldOfView = 10.5f;

    private readonly FigureMeshStore meshes = new();
    private readonly ShaderProgram shrinkShader = new(art, "screen", "shrink");
    private readonly Dictionary<(FigureModel, Team, int Width, int Height), Texture> pictures = [];
    private LiveUnits? painter;

    /// <summary>The size is that of the card's window in pixels. Each picture is painted once.</summary>
    public Texture Paint(FigureModel figure, Team team, int width, int height)
    {
        if (!pictures.TryGetValue((figure, team, width, height), out var picture))
        {
            pictures[(figure, team, width, height)] = picture = PaintFigure(figure, team, width, height);
            meshes.Clear(); // close-ups are large, and not needed again
        }
        return picture;
    }

    public void Dispose()
    {
        painter?.Dispose();
        shrinkShader.Dispose();
        meshes.Dispose();
    }

    /// <summary>At twice its size, so that lines stay smooth where the card is shown smaller.</summary>
    private Texture PaintFigure(FigureModel figure, Team team, int width, int height)
    {
        painter ??= new(art, meshes) { IsCutOut = true, Detail = MeshDetail.Close, ToLight = art.Palette.Studio };
        painter.InkWidth = 2 * MathF.Max(1.3f, width / 75f);
        var picture = new RenderTarget((int)(width * CardPicture.Overhang), (int)(height * CardPicture.Overhang));
        using var target = new RenderTarget(picture.Width * 2, picture.Height * 2, samples: 4);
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
        target.End();
        picture.Begin();
        Gpu.Begin();
        shrinkShader.Use();
        shrinkShader.Set("texture0", 0, target.Texture.Id);
        shrinkShader.Fill();
        Gpu.End();
        var texture = picture.Finish();
        Raylib.GenTextureMipmaps(ref texture);
        Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
        var painted = new Texture(texture.Id, texture.Width, texture.Height, upsideDown: true);
        painted.Own(texture.Id);
        return painted;
    }
}
