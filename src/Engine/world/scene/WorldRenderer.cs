using System.Diagnostics;
using System.Numerics;

namespace Quorvex;

/// <summary>Draws what the main camera sees of the scene. Nothing is loaded before there is one.</summary>
internal sealed class WorldRenderer : IDisposable
{
    /// <summary>What a new field may paint of its figures before it is shown; the rest follows.</summary>
    private const int MostRenewalFrames = 40;
    private static readonly TimeSpan RenewalStep = TimeSpan.FromMilliseconds(4);

    /// <summary>One in so many frames is measured, since that makes the processor wait for the graphics card.</summary>
    private const int MeasuredFrames = 8;

    /// <summary>Seconds; where frames take longer, that matters less than to be done soon.</summary>
    private const double SlowFrame = .03;

    private readonly FieldScale scale = new();
    private readonly bool isShown;
    private readonly CanvasRenderer canvases;
    private readonly CanvasView flat;
    private readonly List<UnitState> units = [];
    private readonly List<EffectState> effects = [];
    private readonly List<Component> imageEffects = [];
    private readonly Action<WorldView> drawBelow, drawAbove;
    private MeshPainter? meshes;
    private CardPainter? cards;
    private FilmPainter? films;
    private Stage? stage;
    private IEnumerator<Task?>? renewal;
    private WorldView? lastView;
    private long begun;

    /// <param name="canvases">Draws the canvases that lie in the world.</param>
    /// <param name="pictures">Holds what they show.</param>
    /// <param name="isShown">Somebody plays, who wants it fluent; pictures of a hidden window are always sharp.</param>
    public WorldRenderer(CanvasRenderer canvases, RasterCache pictures, bool isShown)
    {
        (this.canvases, flat, drawBelow, drawAbove, this.isShown) = (canvases, new CanvasView(pictures), DrawBelow, DrawAbove, isShown);
        Current = this;
    }

    /// <summary>The window's.</summary>
    public static WorldRenderer? Current { get; private set; }

    /// <summary>Meshes or cached pictures; measured where nobody has set it.</summary>
    public static UnitDrawing? Drawing { get; set; }

    public CardPainter Cards => cards ??= new CardPainter(World.Art);

    public FilmPainter Films => films ??= new FilmPainter(World.Art);

    /// <summary>Made for the first camera.</summary>
    public Battlefield? Field { get; private set; }

    /// <summary>
    /// Makes what a camera needs for its first frame, in steps of a few milliseconds; those that are tasks want to be waited for.
    /// </summary>
    public IEnumerable<Task?> Prepare(Camera camera)
    {
        if (renewal is not null) // not for this match
        {
            renewal.Dispose();
            renewal = null;
            Field?.Dispose();
            (Field, stage) = (null, null);
        }
        if (Field is null)
        {
            yield return Task.Run(() => World.Shapes);
            foreach (var step in ChooseDrawing())
                yield return step;
            BeginScale();
            Field = new Battlefield(World.Art, World.Meshes, World.Shapes, Scaled(camera.View), Drawing!.Value);
            yield return null;
        }
        meshes ??= new MeshPainter(World.Art);
        if (Stage.Current == stage)
            yield break;
        var (next, field) = (Stage.Current, Field);
        foreach (var step in field.LoadStage(next?.Island, next?.Plots ?? [], camera.View.Resized(field.Width, field.Height)))
        {
            yield return step;
            if (Field != field) // the window has another size now
                break;
        }
        if (Field == field)
            stage = next;
        else
            foreach (var step in Prepare(camera))
                yield return step;
    }

    /// <summary>Measures once how fast figures are drawn here, in steps of a few milliseconds.</summary>
    public static IEnumerable<Task?> ChooseDrawing()
    {
        if (Drawing is not null)
            yield break;
        foreach (var choice in GraphicsSpeed.Choose(World.Art, World.Figures, (int)Canvas.Window.X, (int)Canvas.Window.Y))
        {
            Drawing ??= choice;
            yield return null;
        }
    }

    /// <param name="isStretched">The window has just got another size: the picture keeps its own.</param>
    /// <param name="changes">Knows what the canvases show; null draws everything.</param>
    /// <returns>What has been drawn anew, null for everything. All else still shows the last frame.</returns>
    public List<Rect>? Draw(bool isStretched, ChangedAreas? changes)
    {
        if (Camera.Main is not { } camera)
            return null;
        if (!IsReady)
            foreach (var step in Prepare(camera))
                step?.Wait();
        Renew();
        BeginMeasuring(camera.View);
        var shown = Field!;
        var view = Fitted(camera.View, shown);
        Collect(camera);
        DrawLines(camera, view, shown.Effects);
        CollectImageEffects(camera.Node);
        if (imageEffects.Count == 0 && !isStretched && view == camera.View)
        {
            if (changes is not null)
                AddTo(changes, camera, view);
            return shown.Draw(view, units, effects, (float)World.Time, drawBelow, drawAbove, changes: changes);
        }
        changes?.Forget();
        var image = ImageEffects.Take(view.Width, view.Height, hasDepth: true);
        shown.Draw(view, units, effects, (float)World.Time, drawBelow, drawAbove, image.Target);
        foreach (var effect in imageEffects)
        {
            var next = ImageEffects.Take(image.Width, image.Height);
            effect.Change(image, next);
            ImageEffects.Release(image);
            image = next;
        }
        ImageEffects.Show(image);
        ImageEffects.Release(image);
        return null;
    }

    /// <summary>After all of a frame has been drawn: where that takes too long, the field gets a smaller picture.</summary>
    public void Measure()
    {
        if (begun == 0)
            return;
        Gl.Finish();
        if (scale.Add(Stopwatch.GetElapsedTime(begun).TotalMilliseconds) && Camera.Main is { } camera)
            renewal = MakeAnew(Scaled(camera.View)).GetEnumerator();
    }

    /// <summary>Pictures of stage and figures are made for one size. The old ones are shown until there are others.</summary>
    public void Resize()
    {
        renewal?.Dispose();
        renewal = null;
        if (Camera.Main is { } camera && Field is not null)
        {
            BeginScale();
            renewal = MakeAnew(Scaled(camera.View)).GetEnumerator();
            return;
        }
        Field?.Dispose();
        (Field, stage) = (null, null);
    }

    public void Dispose()
    {
        renewal?.Dispose();
        Field?.Dispose();
        meshes?.Dispose();
        cards?.Dispose();
        films?.Dispose();
        if (Current == this)
            Current = null;
    }

    /// <summary>Nothing is left to prepare.</summary>
    private bool IsReady => Field is not null && meshes is not null && Stage.Current == stage;

    /// <summary>Without a graphics card, stretching takes as long as drawing.</summary>
    private void BeginScale()
    {
        if (isShown && Drawing == UnitDrawing.Meshes)
            scale.Begin((int)Canvas.Window.X, (int)Canvas.Window.Y);
    }

    /// <summary>
    /// The window may have another shape than the field was made for. In its old one, stretched, pictures of units would look
    /// flat or thin: they get as many pixels in the new shape.
    /// </summary>
    private static WorldView Fitted(WorldView view, Battlefield field)
    {
        var (width, height) = ((float)field.Width, (float)field.Height);
        if (field.Sprites is not null && MathF.Abs(width / height * view.Height / view.Width - 1) > .01f)
            (width, height) = (MathF.Sqrt(width * height * view.Width / view.Height), MathF.Sqrt(width * height * view.Height / view.Width));
        return view.Resized((int)width, (int)height);
    }

    private WorldView Scaled(WorldView view) => view.Resized((int)(view.Width * scale.Share), (int)(view.Height * scale.Share));

    /// <summary>While the camera moves, frames take longer than usual, and pictures would be made for a wrong place.</summary>
    private void BeginMeasuring(WorldView view)
    {
        var isResting = view == lastView;
        (begun, lastView) = (0, view);
        if (!scale.CanChange || !isResting || renewal is not null || Clock.RealDelta < SlowFrame && Clock.Frame % MeasuredFrames != 0)
            return;
        Gl.Finish();
        begun = Stopwatch.GetTimestamp();
    }

    private void Renew()
    {
        if (renewal is null || renewal.Current is { IsCompleted: false } || renewal.MoveNext())
            return;
        renewal.Dispose();
        renewal = null;
    }

    /// <summary>A field for another size of the window, a step a frame, while the old one is shown.</summary>
    private IEnumerable<Task?> MakeAnew(WorldView view)
    {
        var (made, next) = (new Battlefield(World.Art, World.Meshes, World.Shapes, view, Drawing!.Value), Stage.Current);
        try
        {
            foreach (var step in made.LoadStage(next?.Island, next?.Plots ?? [], view))
                yield return step;
            made.Sprites?.Expect(units.Select(static unit => (unit.Figure, unit.Team)));
            for (var frames = 0; frames < MostRenewalFrames && made.Sprites?.PaintAhead(RenewalStep) == true; frames++)
                yield return null;
            (made, Field, stage) = (Field!, made, next); // the old one is freed below
        }
        finally
        {
            made.Dispose();
        }
    }

    private void Collect(Camera camera)
    {
        units.Clear();
        effects.Clear();
        foreach (var figure in Figure.All)
            if (camera.Shows(figure.Node))
                units.Add(figure.Now());
        foreach (var particles in Particles.All)
            if (camera.Shows(particles.Node) && particles.Node is not UiNode)
                effects.AddRange(particles.Now());
    }

    private void CollectImageEffects(Node camera)
    {
        imageEffects.Clear();
        foreach (var component in camera.Components)
            if (component.IsActive && component.Overrides(Hook.CameraImage))
                imageEffects.Add(component);
    }

    private static void DrawLines(Camera camera, WorldView view, EffectPainter painter)
    {
        foreach (var line in Line.All)
        {
            if (!camera.Shows(line.Node))
                continue;
            var material = line.SharedMaterials is [var first, ..] ? first : null;
            var tint = material?.Has("_TintColor") == true ? material.GetVector("_TintColor") : Vector4.One;
            var width = line.Width / 2 * view.PixelsPerUnit((line.Start + line.End) / 2);
            painter.AddLine(view.ToScreen(line.Start), view.ToScreen(line.End), width, material,
                PackedColour.From(new Vector4(tint.X, tint.Y, tint.Z, 1) * tint.W));
        }
    }

    /// <summary>Notes what else is to be seen than figures, effects and the stage.</summary>
    private void AddTo(ChangedAreas changes, Camera camera, WorldView view)
    {
        foreach (var canvas in WorldCanvas.All)
            if (camera.Shows(canvas.Node))
                changes.Add(flat.Collect(canvas), ToClip(canvas, view));
        MeshPainter.AddTo(changes, camera, view);
    }

    private static Matrix4x4 ToClip(WorldCanvas canvas, WorldView view) =>
        Matrix4x4.CreateScale(1 / WorldCanvas.PixelsPerUnit) * canvas.Node.ToWorld * view.ViewProjection;

    private void DrawAbove(WorldView view) => meshes!.Draw(Camera.Main!, view, isSolid: false);

    private void DrawBelow(WorldView view)
    {
        meshes!.Draw(Camera.Main!, view, isSolid: true);
        foreach (var canvas in WorldCanvas.All)
            if (Camera.Main!.Shows(canvas.Node))
                canvases.Draw(flat.Collect(canvas), ToClip(canvas, view));
    }
}
