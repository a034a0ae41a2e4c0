/*
 * Paints one SVG into a texture in the constructor and gives its top-level elements that have an
 * id cell numbers in document order. TryFind turns such a number into texture corners, so the
 * shapes must be drawn in cells of 128 pixels, row by row, in the same order as their elements.
 */
using System.Numerics;
using SkiaSharp;

namespace Quorvex;

/// <summary>The white shapes that all effects are made of, in one texture.</summary>
internal sealed class EffectAtlas
{
    private const string File = "particles/sprites.svg";
    private const int Cell = 128;

    private readonly Dictionary<string, int> shapes = [];
    private readonly HashSet<string> missing = [];
    private readonly ArtFolder art;

    public EffectAtlas(ArtFolder art)
    {
        this.art = art;
        using var picture = Painting.Read(art, File);
        Texture = new Texture((int)picture.CullRect.Width, (int)picture.CullRect.Height);
        using var canvas = new SKCanvas(Texture.Pixels!);
        canvas.DrawPicture(picture);
        if (!art.Has(File) || art.Try(File, art.Read) is not { } file)
            return;
        foreach (var group in file.Elements().Where(element => element.Attribute("id") is not null))
            shapes[group.Text("id")] = shapes.Count;
    }

    public Texture Texture { get; }

    /// <summary>Its upper left and lower right corner, in shares of the texture.</summary>
    public bool TryFind(string shape, out Vector2 from, out Vector2 to)
    {
        var isKnown = shapes.TryGetValue(shape, out var place);
        if (!isKnown && shapes.Count > 0 && missing.Add(shape))
            art.Report(File, $"There is no shape '{shape}'.");
        var columns = Math.Max(1, Texture.Width / Cell);
        // In a texture 1024 wide there are 8 columns, so place 10 is column 2, row 1. The inset of
        // a hundredth, 1.28 pixels, keeps neighbouring cells out of the edges.
        Vector2 corner = new(place % columns, place / columns), size = new(Texture.Width, Texture.Height);
        (from, to) = ((corner + new Vector2(.01f)) * Cell / size, (corner + new Vector2(.99f)) * Cell / size);
        return isKnown;
    }
}
