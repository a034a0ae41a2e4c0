namespace Quorvex.Game;

/// <summary>A prize on its field of the wheel.</summary>
public sealed class UIFortuneWheelIcon : Component
{
    [Slot] public Image _Img;
    [Slot] public Label _Num;
}
