/*
 * Turns one EffectState into quads in pixels and appends them to the caller's list in painting
 * order. The outer Add goes over the groups twice, first for ink, then for colour. For each copy
 * the inner Add asks the SpriteGroup for its looks and the atlas for its shape, and Locate
 * projects it through the view.
 */
using System.Numerics;

namespace Quorvex;

/// <summary>One picture of an effect, and whether it lies below the figures and lights up what is around.</summary>
internal readonly record struct EffectSprite(Quad Quad, bool IsUnder, bool Glows);

/// <summary>Works out what an effect shows at one moment, from back to front.</summary>
internal static class EffectSprites
{
    public static void Add(in EffectState state, WorldView view, EffectAtlas atlas, List<EffectSprite> to)
    {
        var groups = state.Effect.Groups;
        // Ink comes before the colour of all groups, so where groups overlap no outline is drawn
        // across a neighbour.
        foreach (var group in groups)
            for (var i = 0; group.IsInked && i < group.Count; i++)
                Add(group, i, state, view, atlas, isInk: true, to);
        // Backwards, since what is added later covers what came before: the first group and its
        // copy 0 end on top.
        for (var g = groups.Length - 1; g >= 0; g--)
            for (var i = groups[g].Count - 1; i >= 0; i--)
                Add(groups[g], i, state, view, atlas, isInk: false, to);
    }

    private static void Add(SpriteGroup group, int copy, in EffectState state, WorldView view, EffectAtlas atlas, bool isInk,
        List<EffectSprite> to)
    {
        var size = group.SizeOf(copy, state);
        if (size <= 0 || !atlas.TryFind(group.Shape, out var from, out var end))
            return;
        if (isInk)
            size += state.Effect.InkWidth * state.Size;
        var alpha = group.AlphaOf(copy, state);
        // Add lowers only the fourth component. With alpha .5, an Add of 1 gives half the colour
        // and alpha 0, which is pure light; an Add of 0 gives alpha .5, which also covers.
        var colour = new Vector4((isInk ? state.Effect.Ink : group.ColourOf(copy, state)) * alpha, alpha * (1 - group.Add));
        var quad = Locate(group, copy, state, view, size) with
        {
            TextureFrom = from,
            TextureTo = end,
            Colour = PackedColour.From(colour),
        };
        to.Add(new(quad, group.IsUnder(copy, state), group.Glows && !isInk));
    }

    private static Quad Locate(SpriteGroup group, int copy, in EffectState state, WorldView view, float size)
    {
        var place = group.PlaceOf(copy, state);
        var middle = view.ToScreen(place);
        float turn = group.TurnOf(copy, state), pixels = size * view.PixelsPerUnit(place);
        if (group.IsLine)
        {
            // Half the way from the tail to the head, so middle - half is the line's centre. The
            // .01 below avoids a division by zero when both ends meet.
            var half = (middle - view.ToScreen(group.PlaceOf(copy, state, group.BackOf(state)))) / 2;
            return Flat(middle - half, half, new Vector2(-half.Y, half.X) / MathF.Max(.01f, half.Length()) * pixels);
        }
        if (group.IsFlat)
        {
            var yaw = turn + float.DegreesToRadians(state.Heading);
            Vector3 right = new(MathF.Cos(yaw), 0, -MathF.Sin(yaw)), near = new(-MathF.Sin(yaw), 0, -MathF.Cos(yaw));
            // Both axes are projected from the ground one by one, so the view's slant and
            // perspective shape the quad; PixelsPerUnit would leave it upright.
            return Flat(middle, view.ToScreen(place + right * size * group.Stretch) - middle, view.ToScreen(place + near * size) - middle);
        }
        var x = new Vector2(MathF.Cos(turn), MathF.Sin(turn));
        return Flat(middle, x * pixels * group.Stretch, new Vector2(-x.Y, x.X) * pixels);
    }

    private static Quad Flat(Vector2 middle, Vector2 x, Vector2 y) => new(middle, x, y, default, default, default, default);
}
