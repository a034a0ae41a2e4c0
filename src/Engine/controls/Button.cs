namespace Quorvex;

public sealed class Button : Control
{
    public Signal Click { get; } = new();

    private protected override void OnClick(PointerEvent pointer) => Click.Raise();
}
