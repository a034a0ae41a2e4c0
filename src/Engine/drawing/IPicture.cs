using SkiaSharp;

namespace Quorvex;

/// <summary>Something that paints itself: a drawing, a panel, a line of text. Called from several threads at once.</summary>
internal interface IPicture
{
    /// <summary>The box that the paint covers at this size; it may reach beyond (0, 0) to the size.</summary>
    SKRect Ink(SKSize size);

    void Paint(SKCanvas canvas, SKSize size);

    bool IsText => false;

    /// <summary>It fills the window, so several workers paint it, a band each.</summary>
    bool IsScene => false;
}
