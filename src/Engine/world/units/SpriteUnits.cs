using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// For machines without a graphics card: draws each pose once as a mesh and keeps the picture. After that a unit is two
/// quads, one for its shadow. Reactions move, squash and whiten the quad, so they need no pictures of their own.
/// </summary>
internal sealed class SpriteUnits(ArtFolder art, FigureMeshStore meshes, WorldView seat) : IUnitRenderer
{
    private readonly record struct Drawn(UnitState Unit, SpriteKey Key);

    private readonly ShaderProgram figureShader = new(art, "quads", "sprite"), shadowShader = new(art, "quads", "particle");
    private readonly QuadBatch shadows = new(), figures = new();
    private readonly List<Drawn> drawn = [];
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

    public void Prepare() => Cache.Update();

    public void ShowShadows(GroundMarks? marks)
    {
        foreach (var one in drawn)
            if (one.Unit.Look != UnitLook.Preview && Cache.TryFind(one.Key, out var sprite))
                marks?.Cover(Cache.Atlas.Draw(shadows, sprite.Shadow, GroundMarks.ToPixel(one.Unit.Place),
                    new Vector2(one.Unit.Size), 0, PackedColour.White, default));
        Rlgl.ColorMask(true, false, false, false);
        Gpu.Blend(BlendMode.AlphaPremultiply);
        shadows.Draw(shadowShader, GroundMarks.Width, GroundMarks.Height);
        Rlgl.ColorMask(true, true, true, true);
    }

    public void ShowFigures(WorldView view)
    {
        foreach (var one in drawn)
            if (Cache.TryFind(one.Key, out var sprite))
                ShowFigure(one.Unit, sprite.Figure, view);
        DrawFigures(view);
        hidden.Clear();
        drawn.Clear();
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

    private void ShowFigure(UnitState unit, in Cutting figure, WorldView view)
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
        var quad = Cache.Atlas.Draw(figures, figure, foot, new Vector2(1 / MathF.Sqrt(stretch), stretch) * zoom, turn,
            PackedColour.From(unit.Tint), PackedColour.From(new(flash, unit.Rim, 0, 0)));
        if (!hidden.Add(unit, Cache.Atlas.TextureOf(figure), quad))
            return;
        DrawFigures(view); // who stands before the cover comes later
        hidden.Draw(view.Width, view.Height);
    }
}
