using Raylib_cs;

namespace Quorvex;

/// <summary>
/// Frames own drawing beside raylib's batch: what raylib has collected is drawn first, and it finds its state as it was.
/// </summary>
internal static class Gpu
{
    public static void Begin()
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
    }

    public static void End()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
        Rlgl.EnableBackfaceCulling();
        Blend(BlendMode.Alpha);
    }

    /// <summary>How new colours join what is there; null replaces it.</summary>
    public static void Blend(BlendMode? mode)
    {
        if (mode is not { } blend)
        {
            Rlgl.DisableColorBlend();
            return;
        }
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(blend);
    }

    /// <summary>Solid things hide what is behind them.</summary>
    public static void Solid(bool isOn)
    {
        if (isOn)
        {
            Rlgl.EnableDepthTest();
            Rlgl.EnableBackfaceCulling();
            return;
        }
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
    }
}
