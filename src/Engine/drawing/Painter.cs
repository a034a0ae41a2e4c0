using System.Numerics;

namespace Quorvex;

/// <summary>The side that a progress bar grows from.</summary>
public enum FillFrom { Left, Right, Bottom, Top }

/// <summary>
/// What graphics draw with, in their own units with y up. Pictures come from the raster cache; where nothing turns or
/// moves in size they land on whole pixels, one to one.
/// </summary>
public sealed class Painter
{
    private const int LargestSide = 2600, LargestSoftSide = 512;

    private readonly DrawList list;
    private readonly RasterCache cache;
    private Matrix3x2 place;
    private float scale, alpha;
    private bool isStraight;

    internal Painter(DrawList list, RasterCache cache) => (this.list, this.cache) = (list, cache);

    /// <summary>Number of the frame that is being drawn.</summary>
    internal long Frame => cache.Frame;

    /// <summary>The last frame in which pages slid below what is drawn next.</summary>
    internal long SlidIn { get; set; }

    /// <summary>Prepares for the next graphic.</summary>
    /// <param name="toWindow">From its units to window pixels.</param>
    /// <param name="sharpness">Pixels in a unit at which its pictures are baked.</param>
    /// <param name="opacity">Alpha of all groups around it.</param>
    /// <param name="material">Its shader "Grey" takes the colours out, "Faded" part of them.</param>
    internal void Enter(in Matrix3x2 toWindow, float sharpness, float opacity, Material? material = null)
    {
        list.Tone = material?.Shader switch { "Grey" => Tone.Grey, "Faded" => Tone.Faded, _ => Tone.Full };
        (place, scale, alpha) = (toWindow, sharpness, opacity);
        isStraight = toWindow is { M12: 0, M21: 0 } && MathF.Abs(toWindow.M11 - sharpness) < 1e-4f && MathF.Abs(toWindow.M22 - sharpness) < 1e-4f;
    }

    /// <param name="sprite">The picture to draw.</param>
    /// <param name="box">Where it goes.</param>
    /// <param name="tint">Multiplies its colours.</param>
    /// <param name="zoom">Draws a panel's corners and lines this many times larger.</param>
    /// <param name="fill">The share that is shown: a panel gets shorter, all else is cut.</param>
    /// <param name="from">The side that the share is counted from.</param>
    public void Draw(Sprite sprite, Rect box, Color tint, float zoom = 1, float fill = 1, FillFrom from = FillFrom.Left)
    {
        if (fill < 1)
        {
            var clip = list.Clip;
            var part = from switch
            {
                FillFrom.Left => box with { Width = box.Width * fill },
                FillFrom.Right => box with { X = box.X + box.Width * (1 - fill), Width = box.Width * fill },
                FillFrom.Bottom => box with { Height = box.Height * fill },
                _ => box with { Y = box.Y + box.Height * (1 - fill), Height = box.Height * fill },
            };
            if (sprite is DrawnSprite { Stretches: true } && from is FillFrom.Left or FillFrom.Right)
                box = part;
            else
                list.Clip = clip.Cut(part.Transform(place));
            Draw(sprite, box, tint, zoom);
            list.Clip = clip;
            return;
        }
        if (sprite is TextureSprite picture)
            Draw(picture.Texture, box, picture.Part, tint);
        else if (sprite is DrawnSprite { Stretches: true } panel)
            DrawPanel(panel, box, tint.Pack(alpha), scale * zoom);
        else if (sprite is DrawnSprite drawing)
            DrawWhole(drawing, box, tint.Pack(alpha));
    }

    /// <summary>Fills a box that is wider than a drawing without stretching it: beside it stands its mirror image, and so on.</summary>
    internal void DrawMirrored(DrawnSprite drawing, Rect box, Color tint)
    {
        var shape = drawing.Size * (box.Height / drawing.Size.Y);
        var sharpness = MathF.Min(scale, LargestSide / shape.Y);
        var (columns, rows) = ((int)MathF.Round(shape.X * sharpness), (int)MathF.Round(shape.Y * sharpness));
        if (columns <= 0 || rows <= 0 || cache.Find(drawing, columns, rows, 1) is not { } raster)
            return;
        var width = columns / sharpness;
        var middle = Vector2.Transform(new(box.Center.X - width / 2, 0), place).X;
        var left = box.Center.X - width / 2 + (MathF.Round(middle) - middle) / scale; // on whole pixels
        var beside = (int)MathF.Ceiling((box.Width / width - 1) / 2 + 0.01f);
        var colour = tint.Pack(alpha);
        var before = Clip(box); // it would reach over the next page
        for (var i = -beside; i <= beside; i++)
        {
            var source = new Rect(raster.X - raster.Left, raster.Y - raster.Top, columns, rows);
            if (i % 2 != 0)
                source = source with { X = source.Right, Width = -columns };
            list.Add(raster.Page.Texture, place, box with { X = left + i * width, Width = width }, source, colour);
        }
        Unclip(before);
    }

    /// <param name="texture">The picture to draw.</param>
    /// <param name="box">Where it goes.</param>
    /// <param name="part">The part of the texture to show, in its pixels, counted from the bottom left.</param>
    /// <param name="tint">Multiplies its colours.</param>
    public void Draw(Texture texture, Rect box, Rect part, Color tint)
    {
        if (!texture.IsDestroyed)
            list.Add(texture, place, box, part with { Y = texture.Height - part.Top }, tint.Pack(alpha));
    }

    /// <summary>Draws a part of a texture that may be turned; its pixels are units here, y down.</summary>
    internal void Draw(Texture texture, in Quad quad)
    {
        var own = new Matrix3x2(quad.X.X, -quad.X.Y, -quad.Y.X, quad.Y.Y, quad.Middle.X, -quad.Middle.Y);
        var (from, size) = (quad.TextureFrom, quad.TextureTo - quad.TextureFrom);
        var part = new Rect(from.X * texture.Width, from.Y * texture.Height, size.X * texture.Width, size.Y * texture.Height);
        list.Add(texture, own * place, new Rect(-1, -1, 2, 2), part, quad.Colour.Faded(alpha));
    }

    /// <summary>Fills a rectangle with one colour.</summary>
    public void Fill(Rect box, Color colour)
    {
        if (cache.Find(Block.Picture, Block.Side, Block.Side, 1) is { } raster)
            list.Add(raster.Page.Texture, place, box, new Rect(raster.X + Block.Side / 2f, raster.Y + Block.Side / 2f, 0, 0), colour.Pack(alpha));
    }

    /// <summary>Cuts what follows off at a rectangle; gives what <see cref="Unclip"/> wants.</summary>
    internal Rect Clip(Rect box)
    {
        var before = list.Clip;
        list.Clip = before.Cut(box.Transform(place));
        return before;
    }

    internal void Unclip(Rect before) => list.Clip = before;

    /// <summary>What is drawn next hides all that lies behind, unless it is still fading or on its way.</summary>
    internal void Cover(Rect box, Color tint)
    {
        const float Tolerance = 0.5f;
        var (own, window) = (box.Transform(place), Canvas.Window);
        if (tint.A * alpha >= 1 && own.X < Tolerance && own.Y < Tolerance && own.Right > window.X - Tolerance && own.Top > window.Y - Tolerance)
            list.Cover();
    }

    /// <summary>Spreads a blurred picture of all that lies behind over the whole window.</summary>
    /// <param name="picture">Holds the picture.</param>
    /// <param name="tint">Multiplies its colours.</param>
    /// <param name="isDue">Takes it anew.</param>
    internal void DrawVeil(Texture picture, Color tint, bool isDue) =>
        list.AddVeil(picture, new Rect(0, 0, Canvas.Window.X, Canvas.Window.Y), tint.Pack(alpha), isDue);

    /// <param name="text">The text to draw.</param>
    /// <param name="x">Its left edge.</param>
    /// <param name="top">Its upper edge.</param>
    /// <param name="opacity">Fades it.</param>
    public void Draw(TextLayout text, float x, float top, float opacity = 1)
    {
        if (cache.Find(text, 1, 1, scale) is { } raster)
            Add(raster, x, top, Color.White.Pack(alpha * opacity));
    }

    /// <summary>Draws a changing number from its digits: first all contours, then all faces.</summary>
    public void Draw(DigitStrip digits, string number, float x, float top, float opacity = 1)
    {
        var colour = Color.White.Pack(alpha * opacity);
        for (var pass = 0; pass < 2; pass++)
        {
            var left = x;
            foreach (var letter in number)
            {
                var picture = pass == 0 ? digits.Contour(letter) : digits.Face(letter);
                if (letter != ' ' && cache.Find(picture, 1, 1, scale) is { } raster)
                    Add(raster, left + digits.Indent(number, letter), top, colour);
                left += digits.Advance(number, letter);
            }
        }
    }

    private void DrawWhole(DrawnSprite drawing, Rect box, uint colour)
    {
        var (width, height) = (box.Width * scale, box.Height * scale);
        var shrink = MathF.Min(1, (drawing.IsSoft ? LargestSoftSide : LargestSide) / MathF.Max(width, height));
        var (columns, rows) = ((int)MathF.Round(width * shrink), (int)MathF.Round(height * shrink));
        if (columns <= 0 || rows <= 0 || cache.Find(drawing, columns, rows, 1) is not { } raster)
            return;
        if (shrink == 1)
        {
            Add(raster, box.X, box.Top, colour);
            return;
        }
        var unit = 1 / (scale * shrink);
        var target = new Rect(
            box.X + raster.Left * unit, box.Top - (raster.Top + raster.Height) * unit, raster.Width * unit, raster.Height * unit);
        list.Add(raster.Page.Texture, place, target, new Rect(raster.X, raster.Y, raster.Width, raster.Height), colour);
    }

    // Baked at its height and least width, then drawn longer in the middle: so gradients stay true.
    private void DrawPanel(DrawnSprite panel, Rect box, uint colour, float unit)
    {
        var least = (int)MathF.Round(panel.Size.X * unit);
        var (width, height) = ((int)MathF.Round(box.Width * scale), (int)MathF.Round(box.Height * scale));
        if (width <= 0 || height <= 0 || cache.Find(panel, least, height, unit) is not { } raster)
            return;

        var more = width - least;
        // Narrower than its corners: their outer parts remain.
        var left = (more < 0 ? width / 2 : least / 2) - raster.Left;
        var right = more < 0 ? left - more : left;
        Add(raster, box.X, box.Top, colour, 0, left, 0, left);
        if (more > 0)
            Add(raster, box.X, box.Top, colour, left + 0.5f, left + 0.5f, left, more);
        Add(raster, box.X, box.Top, colour, right, raster.Width, right + more, raster.Width - right);
    }

    private void Add(Raster raster, float x, float top, uint colour) => Add(raster, x, top, colour, 0, raster.Width, 0, raster.Width);

    /// <summary>Draws the raster's columns from one to another, so many pixels right of its left edge and so many wide.</summary>
    private void Add(Raster raster, float x, float top, uint colour, float from, float to, int shift, int width)
    {
        var source = new Rect(raster.X + from, raster.Y, to - from, raster.Height);
        if (isStraight)
        {
            var corner = Vector2.Transform(new(x, top), place);
            var (left, upper) = (MathF.Round(corner.X) + raster.Left + shift, MathF.Round(corner.Y) - raster.Top);
            list.Add(raster.Page.Texture, Matrix3x2.Identity, new Rect(left, upper - raster.Height, width, raster.Height), source, colour);
            return;
        }
        var unit = 1 / scale;
        var target = new Rect(
            x + (raster.Left + shift) * unit, top - (raster.Top + raster.Height) * unit, width * unit, raster.Height * unit);
        list.Add(raster.Page.Texture, place, target, source, colour);
    }
}
