using System.Numerics;
using Engine.Tests.Templates;
using Quorvex;

namespace Engine.Tests;

/// <summary>A canvas without a window, filled from a template, whose components write down what they hear.</summary>
internal sealed class Screen : IDisposable
{
    public Screen(string xml)
    {
        HouseArt.Open();
        Heard.Clear();
        var fixture = new TemplateFixture();
        var template = fixture.Build($"<ui class='Canvas' name='Screen'>{xml}</ui>");
        Assert.Empty(fixture.Mistakes);
        Engine = Quorvex.Engine.Headless(new() { Size = (1080, 1920) });
        template!.Instantiate();
        Engine.Step();
    }

    public static List<string> Heard { get; } = [];

    public Quorvex.Engine Engine { get; }

    public T Get<T>(string name) where T : class => Find(name).Get<T>()!;

    public Node Find(string name) => Scene.Find(name) ?? throw new InvalidOperationException($"no {name}\n{Engine.Dump()}");

    public Vector2 Middle(string name) => ((UiNode)Find(name)).WorldRect.Center;

    public void Dispose() => Engine.Dispose();
}
