using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// For machines without a graphics card: draws each pose once as a mesh and keeps the picture. After that a unit is two
/// quads, one for its shadow. Reactions move, squash and whiten the quad, so they need no pictures of their own.
/// </summary>
internal sealed class SpriteUnits : IUnitRenderer
{
    private const int HeadingStep = 15;

    /// <summary>Past this number a unit shows its last picture for a frame or two.</summary>
    private const int MostNewPerFrame = 3;

    /// <summary>From here on, what is still in use moves out of the older page before that is emptied.</summary>
    private const float MovingTime = .6f;

    private readonly record struct Drawn(UnitState Unit, CachedSprite Sprite);

    private readonly record struct Kind(FigureModel Figure, Team Team, UnitLook Look);

    private readonly WorldView view;
    private readonly ShaderProgram figureShader, shadowShader;
    private readonly SpriteAtlas atlas = new();
    private readonly SpritePainter painter;
    private readonly Dictionary<SpriteKey, CachedSprite> sprites = [];
    private readonly Dictionary<Kind, CachedSprite> latest = [];
    private readonly Queue<SpriteKey> expected = [];
    private readonly QuadBatch shadows = new(), figures = new();
    private readonly List<Drawn> drawn = [];
    private readonly float homeScale;
    private int newInFrame;

    public SpriteUnits(ArtFolder art, FigureMeshStore meshes, WorldView view)
    {
        this.view = view;
        homeScale = view.PixelsPerUnit(SpritePainter.Home);
        painter = new SpritePainter(art, meshes, atlas);
        figureShader = new ShaderProgram(art, "quads", "sprite");
        shadowShader = new ShaderProgram(art, "quads", "particle");
    }

    public int Count => sprites.Count;
    public bool MarksGlow => false;

    /// <summary>Puts what such a unit will need first into the queue of PaintAhead.</summary>
    public void Expect(FigureModel figure, Team team)
    {
        int ahead = team == Team.Blue ? 0 : 180;
        MotionClip[] clips = figure.IsBuilding ? [figure.Idle, figure.Attack] : [figure.Walk, figure.Attack, figure.Idle];
        int[] headings = figure.IsBuilding ? [180] : [ahead, ahead + HeadingStep, ahead + 360 - HeadingStep];
        foreach (MotionClip clip in clips.Distinct())
            foreach (int heading in headings)
                for (int frame = 0; frame < clip.Frames; frame++)
                    expected.Enqueue(new(figure, team, UnitLook.Plain, clip, heading % 360, frame));
    }

    /// <summary>Works for that long; false when nothing is left to do.</summary>
    public bool PaintAhead(TimeSpan time)
    {
        long start = Environment.TickCount64;
        while (expected.TryDequeue(out SpriteKey key))
        {
            if (!sprites.ContainsKey(key))
                Paint(key);
            if (Environment.TickCount64 - start >= time.TotalMilliseconds)
                return expected.Count > 0;
        }
        return false;
    }

    public void Draw(UnitState unit) => drawn.Add(new(unit, Find(unit)));

    public void ShowShadows()
    {
        foreach (Drawn one in drawn)
            if (one.Unit.Look != UnitLook.Preview)
                atlas.Draw(shadows, one.Sprite.Shadow, GroundMarks.ToPixel(one.Unit.Place), Vector2.One, 0, PackedColour.White, default);
        Rlgl.ColorMask(true, false, false, false);
        Gpu.Blend(BlendMode.AlphaPremultiply);
        shadows.Draw(shadowShader, GroundMarks.Width, GroundMarks.Height);
        Rlgl.ColorMask(true, true, true, true);
    }

    public void ShowFigures(WorldView now)
    {
        foreach (Drawn one in drawn)
            ShowFigure(one.Unit, one.Sprite.Figure, now);
        Gpu.Blend(BlendMode.AlphaPremultiply);
        figures.Draw(figureShader, now.Width, now.Height);
        drawn.Clear();
        newInFrame = 0;
    }

    public void Dispose()
    {
        painter.Dispose();
        atlas.Dispose();
        figureShader.Dispose();
        shadowShader.Dispose();
        shadows.Dispose();
        figures.Dispose();
    }

    private void ShowFigure(UnitState unit, in Cutting figure, WorldView now)
    {
        float zoom = now.PixelsPerUnit(unit.Place) / homeScale, stretch = 1, rise = 0, turn = 0, flash = 0;
        if (unit.Reaction?.Whole is { } reaction)
        {
            float time = unit.ReactionTime;
            zoom *= reaction.At(MotionChannel.Size, time, false, 1);
            stretch = reaction.At(MotionChannel.Stretch, time, false, 1);
            rise = reaction.At(MotionChannel.MoveY, time, false);
            turn = reaction.At(MotionChannel.TurnX, time, false);
            flash = reaction.At(MotionChannel.Flash, time, false);
        }
        Vector2 foot = now.ToScreen(unit.Place + Vector3.UnitY * rise * unit.Figure.Scale);
        atlas.Draw(figures, figure, foot, new Vector2(1 / MathF.Sqrt(stretch), stretch) * zoom, turn,
            PackedColour.From(unit.Tint), PackedColour.From(new(flash, unit.Rim, 0, 0)));
    }

    private CachedSprite Find(UnitState unit)
    {
        // The further out a unit stands, the more it is seen from the side.
        float seenFrom = float.RadiansToDegrees(MathF.Atan2(unit.Place.X, unit.Place.Z - view.Eye.Z));
        int heading = (int)MathF.Round((unit.Facing - seenFrom) / HeadingStep) * HeadingStep;
        int frame = Math.Clamp((int)(unit.Time * unit.Clip.Frames), 0, unit.Clip.Frames - 1);
        SpriteKey key = new(unit.Figure, unit.Team, unit.Look, unit.Clip, (heading % 360 + 360) % 360, frame);
        Kind kind = new(unit.Figure, unit.Team, unit.Look);
        if (sprites.TryGetValue(key, out CachedSprite sprite))
        {
            if (sprite.Figure.Page != atlas.NewPage && atlas.Used > MovingTime && !atlas.IsFull)
                sprite = sprites[key] = new(atlas.Renew(sprite.Figure), atlas.Renew(sprite.Shadow));
            return latest[kind] = sprite;
        }
        if (newInFrame >= MostNewPerFrame && latest.TryGetValue(kind, out sprite))
            return sprite;
        newInFrame++;
        return latest[kind] = Paint(key);
    }

    private CachedSprite Paint(in SpriteKey key)
    {
        if (atlas.IsFull)
            TurnPage();
        return sprites[key] = painter.Paint(key, view);
    }

    private void TurnPage()
    {
        atlas.TurnPage();
        foreach ((SpriteKey key, CachedSprite sprite) in sprites)
            if (sprite.Figure.Page == atlas.NewPage || sprite.Shadow.Page == atlas.NewPage)
                sprites.Remove(key);
        foreach ((Kind kind, CachedSprite sprite) in latest)
            if (sprite.Figure.Page == atlas.NewPage || sprite.Shadow.Page == atlas.NewPage)
                latest.Remove(kind);
    }
}
