using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// For machines without a graphics card: draws each pose once as a mesh and keeps the picture. After that a unit is two
/// quads, one for its shadow. Reactions move, squash and whiten the quad, so they need no pictures of their own.
/// </summary>
internal sealed class SpriteUnits(ArtFolder art, FigureMeshStore meshes, WorldView seat) : IUnitRenderer
{
    private readonly record struct Drawn(UnitState Unit, SpriteKey Key);

    /// <summary>The shadow lies in the ground marks.</summary>
    private readonly record struct Placed(UnitState Unit, CachedSprite Sprite, Quad Figure, Quad Shadow);

    private readonly ShaderProgram figureShader = new(art, "quads", "sprite"), shadowShader = new(art, "quads", "particle");
    private readonly QuadBatch shadows = new(), figures = new();
    private readonly List<Drawn> drawn = [];
    private readonly List<Placed> placed = [];
    private readonly HiddenUnits hidden = new(art);
    private readonly float homeScale = seat.PixelsPerUnit(SpritePainter.Home);

    public SpriteCache Cache { get; } = new(art, meshes, seat);
    public bool MarksGlow => false;

    public void Draw(UnitState unit)
    {
        // The further out a unit stands, the more it is seen from the side.
        var seenFrom = float.RadiansToDegrees(MathF.Atan2(unit.Place.X, unit.Place.Z - seat.Eye.Z));
        var heading = (int)MathF.Round((unit.Facing - seenFrom) / SpriteCache.HeadingStep) * SpriteCache.HeadingStep;
        var frame = Math.Clamp((int)(unit.Time * unit.Clip.Frames), 0, unit.Clip.Frames - 1);
        var key = new SpriteKey(unit.Figure, unit.Team, unit.Look, unit.Clip, (heading % 360 + 360) % 360, frame);
        Cache.Want(key);
        drawn.Add(new(unit, key));
    }

    public void Prepare(WorldView view)
    {
        Cache.Update();
        placed.Clear();
        foreach (var one in drawn)
            if (Cache.TryFind(one.Key, out var sprite))
                placed.Add(Place(one.Unit, sprite, view));
        drawn.Clear();
    }

    /// <summary>Notes what can be seen of the figures.</summary>
    public void AddTo(ChangedAreas changes, int height)
    {
        foreach (ref readonly var one in CollectionsMarshal.AsSpan(placed))
            changes.Add(one.Figure.Box(height), ChangedAreas.Sum<Quad>(Cache.Atlas.LookOf(one.Sprite.Figure), [one.Figure]));
    }

    public void ShowShadows(GroundMarks? marks)
    {
        foreach (ref readonly var one in CollectionsMarshal.AsSpan(placed))
            if (one.Unit.Look != UnitLook.Preview)
            {
                shadows.Add(Cache.Atlas.TextureOf(one.Sprite.Shadow), one.Shadow);
                marks?.Cover(one.Shadow, Cache.Atlas.LookOf(one.Sprite.Shadow));
            }
        Rlgl.ColorMask(true, false, false, false);
        Gpu.Blend(BlendMode.AlphaPremultiply);
        shadows.Draw(shadowShader, GroundMarks.Width, GroundMarks.Height);
        Rlgl.ColorMask(true, true, true, true);
    }

    public void ShowFigures(WorldView view)
    {
        foreach (ref readonly var one in CollectionsMarshal.AsSpan(placed))
        {
            var texture = Cache.Atlas.TextureOf(one.Sprite.Figure);
            figures.Add(texture, one.Figure);
            if (!hidden.Add(one.Unit, texture, one.Figure))
                continue;
            DrawFigures(view); // who stands before the cover comes later
            hidden.Draw(view.Width, view.Height);
        }
        DrawFigures(view);
        hidden.Clear();
    }

    /// <summary>Before the match, once the cache has its pages: uses what else would be used for the first time in the middle of it.</summary>
    public void Warm()
    {
        Gpu.Begin();
        hidden.Warm(Cache.Atlas.TextureOf(default), seat.Width, seat.Height);
        Gpu.End();
    }

    public void Dispose()
    {
        Cache.Dispose();
        figureShader.Dispose();
        shadowShader.Dispose();
        shadows.Dispose();
        hidden.Dispose();
        figures.Dispose();
    }

    private void DrawFigures(WorldView view)
    {
        Gpu.Blend(BlendMode.AlphaPremultiply);
        figures.Draw(figureShader, view.Width, view.Height);
    }

    private Placed Place(UnitState unit, in CachedSprite sprite, WorldView view)
    {
        float zoom = view.PixelsPerUnit(unit.Place) / homeScale * unit.Size, stretch = 1, rise = 0, turn = 0, flash = 0;
        if (unit.Reaction?.Whole is { } reaction)
        {
            var time = unit.ReactionTime;
            zoom *= reaction.At(MotionChannel.Size, time, false, 1);
            stretch = reaction.At(MotionChannel.Stretch, time, false, 1);
            rise = reaction.At(MotionChannel.MoveY, time, false);
            turn = reaction.At(MotionChannel.TurnX, time, false) + reaction.At(MotionChannel.TurnZ, time, false);
            flash = reaction.At(MotionChannel.Flash, time, false);
        }
        var foot = view.ToScreen(unit.Place + Vector3.UnitY * rise * unit.Figure.Scale);
        var figure = Cache.Atlas.Place(sprite.Figure, foot, new Vector2(1 / MathF.Sqrt(stretch), stretch) * zoom, turn,
            PackedColour.From(unit.Tint), PackedColour.From(new(flash, unit.Rim, 0, 0)));
        var shadow = Cache.Atlas.Place(sprite.Shadow, GroundMarks.ToPixel(unit.Place), new Vector2(unit.Size), 0, PackedColour.White, default);
        return new(unit, sprite, figure, shadow);
    }
}
