using System.Numerics;

namespace Quorvex.Benchmarks;

/// <summary>
/// Saves pictures of scenes from the art folder, each effect at its age. Usage: benchmarks scenes NAME[@STAGE]...
/// </summary>
internal static class ScenePictures
{
    private const string Output = "artifacts/pictures";
    private const int Frames = 10;

    public static void Run(string[] names)
    {
        Directory.CreateDirectory(Output);
        var window = new Window("Scenes", 720, 1280, isHidden: true); // the engine closes it
        using var engine = Engine.Open(new EngineOptions(), window);
        WorldRenderer.Drawing = UnitDrawing.Sprites;
        World.Use(ArtFolder.Open("content/art/battle"), MeshCache.Open(ContentFolder.PathOf(ContentFolder.Meshes)));
        var camera = BattlefieldFrames.Place<Camera>(new(0, 51.8f, -41.6f));
        camera.Slant = .42f;
        camera.Node.LookAt(new(0, 0, -4));
        foreach (var name in names)
        {
            var parts = name.Split('@');
            var stage = BattlefieldFrames.Place<Stage>(default);
            stage.Island = parts.ElementAtOrDefault(1) ?? "island";
            var scene = BattlefieldFrames.Scene(parts[0]);
            var start = World.Time;
            var root = BattlefieldFrames.Show(scene, default);
            for (var i = 0; i < Frames; i++)
                engine.Step();
            foreach (var (effect, particles) in scene.Effects.Zip(root.GetAllBelow<Particles>()))
                (particles.Loop, particles.Speed) = (false, effect.Age * effect.Effect.Seconds / (float)(World.Time - start));
            window.Draw(Path.Combine(Output, $"{name}.png"));
            root.Destroy();
            stage.Node.Destroy();
        }
    }
}
