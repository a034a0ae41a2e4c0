using System.Numerics;

namespace Quorvex;

/// <summary>Draws what the first camera sees of the scene.</summary>
internal static class WorldRenderer
{
    private static readonly List<UnitState> Units = [];
    private static readonly List<EffectState> Effects = [];

    private static Battlefield? shown;
    private static Stage? stage;
    private static int window;

    /// <summary>Meshes or cached pictures; chosen by measuring where nobody has set it.</summary>
    public static UnitDrawing? Drawing { get; set; }

    /// <summary>Null while no camera is there.</summary>
    public static Battlefield? Field
    {
        get
        {
            if (Camera.Main is not { } camera)
                return null;
            if (window != Texture.Windows)
                (shown, stage, window) = (null, null, Texture.Windows); // the last window has taken all with it
            if (shown != null)
                return shown;
            Drawing ??= GraphicsSpeed.Choose(World.Art, World.Figures, camera.View);
            return shown = new Battlefield(World.Art, World.Meshes, camera.View, Drawing.Value);
        }
    }

    public static void Draw()
    {
        if (Field is not { } battlefield || Camera.Main is not { } camera)
            return;
        if (Stage.Current != stage)
        {
            stage = Stage.Current;
            battlefield.SetStage(stage?.Island, stage?.Plots ?? [], camera.View);
        }
        Collect(camera);
        battlefield.Draw(camera.View, Units, Effects, (float)Clock.Now);
    }

    private static void Collect(Camera camera)
    {
        Units.Clear();
        Effects.Clear();
        foreach (Figure figure in Figure.All)
            if ((1 << figure.Node.Layer & camera.Layers) != 0)
                Units.Add(figure.Now());
        foreach (Particles particles in Particles.All)
            if ((1 << particles.Node.Layer & camera.Layers) != 0 && particles.Now() is { } state)
                Effects.Add(state);
    }
}
