/*
 * Draws every lamp as one additive quad, gathered in a shared batch that DrawHalos then sends off
 * in a single call. Draw lays the steady halos at full strength, and DrawFlames adds smaller,
 * pulsing hearts over the finished picture. AddTo reports the squares those hearts can reach.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>Halos around a stage's lamps. Only their hearts flicker: large halos are dear without a graphics card.</summary>
internal sealed class StageLamps(ArtFolder art, IReadOnlyList<Lamp> lamps) : IDisposable
{
    /// <summary>How far the flickering heart of a lamp reaches, as a share of its halo.</summary>
    private const float LargestFlame = .38f;

    private readonly ShaderProgram shader = new(art, "quads", "halo");
    private readonly QuadBatch quads = new();

    public void Draw(WorldView view)
    {
        foreach (var lamp in lamps)
            Add(view, lamp, lamp.Halo, 1);
        DrawHalos(view);
    }

    /// <summary>Each flickers in its own time.</summary>
    public void DrawFlames(WorldView view, float time)
    {
        if (lamps.Count == 0)
            return;
        for (var i = 0; i < lamps.Count; i++)
        {
            // Two sines together stay between -2 and 2; the index shifts their phases, so lamps
            // don't pulse in step.
            var flicker = MathF.Sin(time * 7.3f + i * 2.1f) + MathF.Sin(time * 12.7f + i * 4.7f);
            // The radius thus runs from .22 to .38 of the halo and the strength from 0 to 1. The
            // .38 is LargestFlame: change them together, or flames outgrow the areas noted in
            // AddTo.
            Add(view, lamps[i], lamps[i].Halo * (.3f + .04f * flicker), .5f + .25f * flicker);
        }
        Rlgl.ColorMask(true, true, true, false);
        DrawHalos(view);
        Rlgl.ColorMask(true, true, true, true);
    }

    /// <summary>Notes the flames.</summary>
    public void AddTo(ChangedAreas changes, WorldView view, ulong moment)
    {
        foreach (var lamp in lamps)
        {
            var (middle, pixels) = (view.ToScreen(lamp.Place), lamp.Halo * LargestFlame * view.PixelsPerUnit(lamp.Place));
            // Screen heights count upwards but areas start at their top edge, hence the flip.
            changes.Add(new(middle.X - pixels, view.Height - middle.Y - pixels, pixels * 2, pixels * 2), moment);
        }
    }

    public void Dispose()
    {
        shader.Dispose();
        quads.Dispose();
    }

    private void Add(WorldView view, in Lamp lamp, float radius, float strength)
    {
        var pixels = radius * view.PixelsPerUnit(lamp.Place);
        quads.Add(0, new(view.ToScreen(lamp.Place), new(pixels, 0), new(0, pixels), Vector2.Zero, Vector2.One,
            PackedColour.From(new(lamp.Colour * strength, 1)), default));
    }

    private void DrawHalos(WorldView view)
    {
        Gpu.Blend(BlendMode.AddColors);
        quads.Draw(shader, view.Width, view.Height);
        Gpu.Blend(null);
    }
}
