using System.Numerics;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// Shows the stage. The camera stands still nearly always: then the stage is one picture, with the water moving in it.
/// </summary>
internal sealed class StageView : IDisposable
{
    /// <summary>Frames after which a camera counts as resting.</summary>
    private const int RestingFrames = 20;

    /// <summary>The same for one whose picture is there already, only enlarged.</summary>
    private const int RestingEnlarged = 2;

    private readonly StagePainter painter;
    private readonly StagePictures pictures;
    private IEnumerator<Task?>? preparation;
    private Matrix4x4 lastView;
    private int restedFrames;
    private RenderTarget? enlarged;

    public StageView(ArtFolder art, StageModel model, GroundMarks marks, SKBitmap ground, SKBitmap sky)
    {
        painter = new(art, model, marks, ground, sky);
        pictures = new(art, painter);
    }

    /// <summary>Nothing but water and lamps moves.</summary>
    public bool IsStill { get; private set; }

    /// <summary>Before a frame: a camera that has come to rest at a new place gets its picture.</summary>
    public void Settle(WorldView view)
    {
        restedFrames = view.ViewProjection == lastView ? restedFrames + 1 : 0;
        lastView = view.ViewProjection;
        var still = pictures.Find(view, out var shift);
        IsStill = still is not null && shift == Vector2.Zero;
        enlarged = still is null ? pictures.Enlarge(view) : null;
        if (enlarged is not null && restedFrames == RestingEnlarged)
        {
            pictures.KeepEnlarged(view);
            (enlarged, IsStill) = (null, true);
        }
        if (restedFrames == RestingFrames && enlarged is null)
            preparation = Prepare(view).GetEnumerator();
        if (preparation is null || restedFrames > 0 && preparation.MoveNext())
            return;
        preparation.Dispose();
        preparation = null;
    }

    /// <summary>Notes what moves in the still picture.</summary>
    public void AddTo(ChangedAreas changes, WorldView view, float time) => painter.AddTo(changes, view, time);

    /// <summary>Tells one seat's picture from another's. While the camera moves there is none.</summary>
    public uint StillNumber(WorldView view) => IsStill ? pictures.Find(view, out _)!.Texture.Id : 0;

    /// <summary>A moving camera gets everything drawn anew, one that rests a picture.</summary>
    public void Draw(WorldView view, float time)
    {
        if ((pictures.Find(view, out var shift) ?? enlarged) is { } still)
            painter.DrawOver(still, shift, view, time);
        else
            painter.Draw(view, time);
    }

    /// <summary>Makes the picture for a camera seat ahead of time, step by step.</summary>
    public IEnumerable<Task?> Prepare(WorldView view) =>
        pictures.Find(view, out var shift) is null || shift != Vector2.Zero ? pictures.Bake(view) : [];

    public void Dispose()
    {
        preparation?.Dispose();
        pictures.Dispose();
        painter.Dispose();
    }
}
