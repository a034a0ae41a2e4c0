namespace Quorvex.Game;

/// <summary>Lies behind the deck while a card is put into it: a touch beside the places puts the card back.</summary>
public sealed class UIUseCardPanel : Component, IPointerDown
{
    public void OnPointerDown(PointerEvent pointer) => UICardDeck.Instance?.DiscardUse();
}
