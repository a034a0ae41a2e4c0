namespace Quorvex.Game;

/// <summary>An article. Its links open the browser.</summary>
public sealed class UINewsContent : Component
{
    protected override void OnCreate()
    {
        foreach (var label in Node.GetAllBelow<Label>(inactive: true))
            label.LinkClick.Add(static address => Platform.OpenAddress(address));
    }
}
