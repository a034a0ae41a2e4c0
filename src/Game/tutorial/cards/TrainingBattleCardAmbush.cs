/*
 * Has the player drag a hand card onto the charged race card. Both cards are lifted above the
 * dark, and the lesson ends when the race card's filter reports the drop or the hand card goes
 * inactive.
 */
namespace Quorvex.Game;

/// <summary>Has the player set a card aside on his race card.</summary>
public sealed class TrainingBattleCardAmbush : TrainingCardModule
{
    protected override bool IsReady(QXBattleCard card) => IsCharged;

    protected override bool IsPayable(QXBattleCard card) => QXBattle.Instance!.Control.CanDeploy(card.Index);

    protected override IEnumerator Teach(QXBattle battle, TrainingStoryBoard board, QXBattleCard card)
    {
        var trace = new TrainingUtility.CardDeployTrace();
        RaceCard!.DeployFilter = trace.OnDeploy;
        // The card's own filter refuses, so a drop on the field does not count; only the race
        // card's trace ends the lesson.
        card.DeployFilter = static _ => false;
        card.AllowTurn = false;
        yield return board.Show(this, tweenBackground: !IsSelected(battle, card), blockRaycast: false);
        var (to, from) = (Lift(RaceCard), Lift(card));
        board.Gesture.ShowDrag(() => from.WorldRect.Center, () => to.WorldRect.Center);
        while (card.IsActive && !trace.IsDeployed)
            yield return null;
    }

    protected override void Release(QXBattleCard card)
    {
        card.DeployFilter = null;
        card.AllowTurn = true;
        RaceCard?.DeployFilter = null;
    }
}
