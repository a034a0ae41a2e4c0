/*
 * Shows an icon beside a text that the caller has already formatted for it.
 */
namespace Quorvex.Game;

/// <summary>One figure of a card.</summary>
public sealed class UICardBriefItem : Component
{
    [Slot] private Image PropertyImage;
    [Slot] private Label Value;

    public void Assign(Sprite? icon, string value) => (PropertyImage.Sprite, Value.Text) = (icon, value);
}
