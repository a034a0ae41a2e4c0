namespace Quorvex.Game;

/// <summary>A tab that grows when it is chosen: plays its clips "on" and "off".</summary>
public sealed class UIFootTab : Component
{
    [Slot] private ClipPlayer m_Clips;

    protected override void OnCreate() => Node.Get<Toggle>()?.Changed.Add(isOn => m_Clips.Play(isOn ? "on" : "off"));

    protected override void OnActivated()
    {
        // Without the way there: it has been so all along.
        var name = Node.Get<Toggle>() is { IsOn: true } ? "on" : "off";
        m_Clips.Sample(name, m_Clips.Length(name));
    }
}
