using Quorvex;

namespace Engine.Tests;

/// <summary>A canvas in the real look, without a window.</summary>
internal sealed class CanvasTest : IDisposable
{
    private readonly Quorvex.Engine engine = Quorvex.Engine.Headless();

    public CanvasTest()
    {
        HouseArt.Open();
        Root.SetParent(null);
        Root.Add<Canvas>();
    }

    public UiNode Root { get; } = new() { Name = "Root" };

    public void Dispose() => engine.Dispose();
}
