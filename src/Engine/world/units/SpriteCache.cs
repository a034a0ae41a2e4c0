using System.Diagnostics;

namespace Quorvex;

/// <summary>
/// The pictures of figures that have been painted so far. New ones come a few a frame; until then a unit shows its last one.
/// </summary>
internal sealed class SpriteCache : IDisposable
{
    /// <summary>Degrees between two pictures of a figure.</summary>
    public const int HeadingStep = 15;

    /// <summary>A picture takes 1 to 2 ms without a graphics card.</summary>
    private const int MostNewPerFrame = 3;

    /// <summary>Fewer changes of target make painting ahead faster, but a loading screen must stay alive.</summary>
    private const int PaintedTogether = 4;

    /// <summary>From here on, what is still in use moves out of the oldest page before that is emptied.</summary>
    private const float MovingTime = .6f;

    /// <summary>Without a graphics card a page takes 10 ms to make for each 1500 x 1500 pixels.</summary>
    private const int PageWidth = 1440, PageHeight = 2880;

    /// <summary>A whole tower never looks like one that breaks.</summary>
    private readonly record struct Kind(FigureModel Figure, Team Team, UnitLook Look, bool IsBreaking)
    {
        public Kind(in SpriteKey key) : this(key.Figure, key.Team, key.Look, key.Clip is { MovesParts: true, Whole: not null }) { }
    }

    private readonly WorldView view;
    private readonly SpritePainter painter;
    private readonly Dictionary<SpriteKey, CachedSprite> sprites = [];
    private readonly Dictionary<Kind, CachedSprite> latest = [];
    private readonly Queue<SpriteKey> expected = [];
    private readonly List<SpriteKey> wanted = [];
    private readonly List<CachedSprite> painted = [];

    public SpriteCache(ArtFolder art, FigureMeshStore meshes, WorldView view, int pageHeight = PageHeight)
    {
        this.view = view;
        Atlas = new SpriteAtlas(art, PageWidth, pageHeight);
        painter = new SpritePainter(art, meshes, Atlas);
    }

    public SpriteAtlas Atlas { get; }
    public int Count => sprites.Count;

    /// <summary>Makes one of the large pictures that it works with; false when all are there.</summary>
    public bool TryOpen() => painter.TryOpen() || Atlas.TryOpen();

    /// <summary>Notes what a unit shows in this frame, while nothing is being drawn yet.</summary>
    public void Want(in SpriteKey key)
    {
        if (sprites.TryGetValue(key, out var sprite))
        {
            if (sprite.Figure.Page == Atlas.OldPage && Atlas.Used > MovingTime
                && Atlas.TryRenew(sprite.Figure, out var figure) && Atlas.TryRenew(sprite.Shadow, out var shadow))
                sprites[key] = new(figure, shadow);
            return;
        }
        if (wanted.Contains(key))
            return;
        if (!latest.ContainsKey(new(key)))
            wanted.Insert(0, key); // it has nothing to show meanwhile
        else if (wanted.Count < MostNewPerFrame)
            wanted.Add(key);
    }

    /// <summary>Paints some of what is wanted.</summary>
    public void Update()
    {
        if (wanted.Count > MostNewPerFrame)
            wanted.RemoveRange(MostNewPerFrame, wanted.Count - MostNewPerFrame);
        if (wanted.Count == 0 && World.IsFluent)
            TakeExpected(1);
        Paint();
    }

    /// <summary>False when the figure has no picture at all yet.</summary>
    public bool TryFind(in SpriteKey key, out CachedSprite sprite)
    {
        if (!sprites.TryGetValue(key, out sprite))
            return latest.TryGetValue(new(key), out sprite);
        latest[new(key)] = sprite;
        return true;
    }

    /// <summary>Queues what such units will need, for all of them first what is seen first.</summary>
    public void Expect(IEnumerable<(FigureModel Figure, Team Team)> units)
    {
        expected.Clear();
        (FigureModel Figure, Team Team)[] all = [.. units.Distinct()];
        foreach (var (figure, team) in all)
            Expect(figure, team, figure.Walk, figure.IsBuilding ? 180 : Ahead(team));
        foreach (var turn in (ReadOnlySpan<int>)[0, HeadingStep, -HeadingStep])
            foreach (var (figure, team) in all.Where(unit => !unit.Figure.IsBuilding))
            {
                Expect(figure, team, figure.Attack, Ahead(team) + turn);
                Expect(figure, team, turn == 0 ? figure.Idle : figure.Walk, Ahead(team) + turn);
            }
    }

    /// <summary>Works for about that long; false when nothing is left to do.</summary>
    public bool PaintAhead(TimeSpan time)
    {
        var start = Stopwatch.GetTimestamp();
        while (expected.Count > 0 && Stopwatch.GetElapsedTime(start) < time)
        {
            TakeExpected(PaintedTogether);
            Paint();
            Gl.Finish();
        }
        return expected.Count > 0;
    }

    /// <summary>Paints a few unless the last frame was long; false when nothing is left to do.</summary>
    public bool PaintBetween() => expected.Count > 0 && (!World.IsFluent || TryBegin() || PaintAhead(TimeSpan.FromTicks(1)));

    /// <summary>After a match: keeps only the newest pictures.</summary>
    public void FreeOld()
    {
        Atlas.FreeOld();
        Forget(page => page != Atlas.NewPage);
    }

    public void Dispose()
    {
        painter.Dispose();
        Atlas.Dispose();
    }

    /// <summary>Makes one of those that the first figure needs.</summary>
    private bool TryBegin() => painter.TryOpen() || Atlas.TryBegin();

    private static int Ahead(Team team) => team == Team.Blue ? 0 : 180;

    private void TakeExpected(int most)
    {
        while (wanted.Count < most && expected.TryDequeue(out var key))
            if (!sprites.ContainsKey(key))
                wanted.Add(key);
    }

    private void Expect(FigureModel figure, Team team, MotionClip clip, int heading)
    {
        for (var frame = 0; frame < clip.Frames; frame++)
            expected.Enqueue(new(figure, team, UnitLook.Plain, clip, (heading + 360) % 360, frame));
    }

    private void Paint()
    {
        while (wanted.Count > 0)
        {
            painted.Clear();
            painter.Paint(wanted, view, painted);
            if (painted.Count == 0)
                TurnPage();
            for (var i = 0; i < painted.Count; i++)
                sprites[wanted[i]] = latest[new(wanted[i])] = painted[i];
            wanted.RemoveRange(0, painted.Count);
        }
    }

    private void TurnPage()
    {
        Atlas.TurnPage();
        Forget(page => page == Atlas.NewPage);
    }

    private void Forget(Predicate<int> isGone)
    {
        foreach (var (key, sprite) in sprites)
            if (isGone(sprite.Figure.Page) || isGone(sprite.Shadow.Page))
                sprites.Remove(key);
        foreach (var (kind, sprite) in latest)
            if (isGone(sprite.Figure.Page) || isGone(sprite.Shadow.Page))
                latest.Remove(kind);
    }
}
