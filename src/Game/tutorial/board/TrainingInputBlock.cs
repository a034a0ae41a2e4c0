namespace Quorvex.Game;

/// <summary>
/// Takes the touches that must not reach the game during a step. Many players tap a card and then the field: for the card of a
/// lesson that must work, too.
/// </summary>
public sealed class TrainingInputBlock : Component, IPointerDown, IDrag, IPointerUp
{
    public void OnPointerDown(PointerEvent pointer) => Hud?.OnPointerDown(pointer);

    public void OnDrag(PointerEvent pointer) => Hud?.OnDrag(pointer);

    public void OnPointerUp(PointerEvent pointer) => Hud?.OnPointerUp(pointer);

    /// <summary>None unless the lesson's card is chosen.</summary>
    private static QXBattleHUD? Hud =>
        QXBattle.Instance is { Hands.selectedCard: { } card } battle && card.Node.GetAbove<TrainingUIMarkHelper>() is not null ? battle.Hud : null;
}
