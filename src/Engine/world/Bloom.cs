using System.Numerics;

namespace Quorvex;

/// Light around what glows. The scene's alpha says what does, so that white paint stays paint.
sealed class Bloom(ArtFolder art, int width, int height) : IDisposable
{
    const int Shrink = 4;

    readonly RenderTarget light = new(width / Shrink, height / Shrink), blurred = new(width / Shrink, height / Shrink);
    readonly ShaderProgram brightShader = new(art, "screen", "bright");
    readonly ShaderProgram blurShader = new(art, "screen", "blur");
    readonly ShaderProgram composeShader = new(art, "screen", "compose");

    /// Puts the scene on the screen.
    public void Show(RenderTarget scene, EffectPainter effects, WorldView view)
    {
        light.Begin();
        Gpu.Begin();
        brightShader.Use();
        brightShader.Set("texture0", 0, scene.Texture.Id);
        brightShader.Fill();
        effects.DrawGlow(view, light.Width, light.Height);
        Gpu.End();
        light.End();
        foreach (float reach in (ReadOnlySpan<float>)[1, 2.3f])
        {
            Blur(light, blurred, new(reach / light.Width, 0));
            Blur(blurred, light, new(0, reach / light.Height));
        }
        Gpu.Begin();
        composeShader.Use();
        composeShader.Set("bloom", 1, light.Texture.Id);
        composeShader.Set("texture0", 0, scene.Texture.Id);
        composeShader.Fill();
        Gpu.End();
    }

    public void Dispose()
    {
        light.Dispose();
        blurred.Dispose();
        brightShader.Dispose();
        blurShader.Dispose();
        composeShader.Dispose();
    }

    void Blur(RenderTarget from, RenderTarget to, Vector2 offset)
    {
        to.Begin();
        Gpu.Begin();
        blurShader.Use();
        blurShader.Set("offset", offset);
        blurShader.Set("texture0", 0, from.Texture.Id);
        blurShader.Fill();
        Gpu.End();
        to.End();
    }
}
