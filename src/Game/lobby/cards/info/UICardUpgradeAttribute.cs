namespace Quorvex.Game;

/// <summary>A figure that has become better. What it gained counts up once its node is switched on.</summary>
public sealed class UICardUpgradeAttribute : Component
{
    [Slot] private Image _ICON;
    [Slot] private Label _Caption, _NewValue;
    [Slot] private UINumberTween _IncValue;

    /// <param name="row">The figure.</param>
    /// <param name="value">What it is now.</param>
    /// <param name="gain">By how much it has changed.</param>
    public void Assign(QXCard.Info row, string value, float gain)
    {
        (_ICON.Sprite, _Caption.Text, _NewValue.Text) = (row.icon, QXCard.Attribute2Caption(row), value);
        UINumberTween.Begin(_IncValue.Node, 0, gain, (gain > 0 ? "+" : "") + QXCard.Attribute2Format(row, gain));
    }
}
