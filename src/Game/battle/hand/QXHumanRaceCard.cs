using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Sets a card of the hand aside for an ambush: drop one here, or tap here while one is chosen.</summary>
public sealed class QXHumanRaceCard : QXRaceCard, IPointerClick
{
    /// <summary>It is never chosen itself: the chosen card of the hand is what it works on.</summary>
    public override void OnPointerDown(PointerEvent pointer)
    {
        if (TakesInput)
            QXBattle.Instance?.ShowBrief(this, pointer);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (Hand.SelectedCard is { } card && card != this)
            OnDrop(card);
    }

    public override bool OnDrop(QXBattleCard card)
    {
        if (!TakesInput || card.Index >= QXBattleCardSystem.MAX_MAIN_CARD)
            return false;
        if (!Control.CanDeploy(card.Index))
        {
            card.Refuse();
            return false;
        }
        if (!Control.CanDeploy(Index))
        {
            OnDeployFailed();
            return false;
        }
        if (DeployFilter?.Invoke(default) == false || !Control.DropOnRace(card.Index))
            return false;
        card.FollowOther();
        FollowOther();
        return true;
    }

    protected override void OnDragInField(PointerEvent pointer) { }

    protected override void OnEndDragInField(PointerEvent pointer) { }
}
