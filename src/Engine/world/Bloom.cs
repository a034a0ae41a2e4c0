using System.Numerics;

namespace Quorvex;

/// <summary>Light around what glows. The scene's alpha says what does, so that white paint stays paint.</summary>
internal sealed class Bloom(ArtFolder art, int width, int height) : IDisposable
{
    private const int Shrink = 4;

    private readonly RenderTarget light = new(width / Shrink, height / Shrink), blurred = new(width / Shrink, height / Shrink);
    private readonly ShaderProgram brightShader = new(art, "screen", "bright");
    private readonly ShaderProgram blurShader = new(art, "screen", "blur");
    private readonly ShaderProgram composeShader = new(art, "screen", "compose");

    /// <summary>Puts the scene on the screen, or into a picture.</summary>
    public void Show(RenderTarget scene, EffectPainter effects, WorldView view, RenderTarget? output)
    {
        light.Begin();
        Gpu.Begin();
        brightShader.Use();
        brightShader.Set("texture0", 0, scene.Texture.Id);
        brightShader.Fill();
        effects.DrawGlow(view, light.Width, light.Height);
        Gpu.End();
        light.End();
        foreach (var reach in (ReadOnlySpan<float>)[1, 2.3f])
        {
            Blur(light, blurred, new(reach / light.Width, 0));
            Blur(blurred, light, new(0, reach / light.Height));
        }
        output?.Begin();
        Gpu.Begin();
        composeShader.Use();
        composeShader.Set("bloom", 1, light.Texture.Id);
        composeShader.Set("texture0", 0, scene.Texture.Id);
        composeShader.Fill();
        Gpu.End();
        output?.End();
    }

    public void Dispose()
    {
        light.Dispose();
        blurred.Dispose();
        brightShader.Dispose();
        blurShader.Dispose();
        composeShader.Dispose();
    }

    private void Blur(RenderTarget from, RenderTarget to, Vector2 offset)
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
