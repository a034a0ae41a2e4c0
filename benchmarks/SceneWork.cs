using BenchmarkDotNet.Attributes;

namespace Quorvex.Benchmarks;

/// <summary>What the scene itself costs: copying a screen of 1,000 nodes, switching it, and frames with it.</summary>
[MemoryDiagnoser]
public class SceneWork
{
    private readonly Node template = new("Screen");
    private Engine? engine;
    private Node? screen;

    [GlobalSetup]
    public void OpenEngine()
    {
        engine = Engine.Headless();
        for (var i = 0; i < 40; i++)
        {
            var row = new UiNode { Name = "Row" };
            row.SetParent(template);
            for (var j = 0; j < 24; j++)
            {
                var part = new UiNode { Name = "Part" };
                part.AddToTemplate(typeof(Mover));
                part.AddToTemplate(typeof(Image));
                part.SetParent(row);
            }
        }
        screen = template.Instantiate();
        var animated = template.Instantiate();
        foreach (var row in animated.Children)
        {
            var player = row.Add<ClipPlayer>();
            player.Clips = [new("Move", 1, ClipWrap.Loop, [new("Part", "pos.x", (0, 0f), (1, 9f)), new("Part", "Image.Color", (0, Color.White), (1, Color.Black))])];
            player.Play();
        }
        engine.Step();
    }

    [GlobalCleanup]
    public void Close() => engine!.Dispose();

    [Benchmark]
    public void Frame() => engine!.Step();

    [Benchmark]
    public void CopyAndDestroy()
    {
        template.Instantiate().Destroy();
        engine!.Step();
    }

    [Benchmark]
    public void SwitchOffAndOn()
    {
        screen!.Active = false;
        screen.Active = true;
    }

    private sealed class Mover : Component
    {
        [Slot] public List<Node> m_Marks = [];
        [Slot] public float m_Speed = 1;

        protected override void OnFrame() => m_Speed += 1;
    }
}
