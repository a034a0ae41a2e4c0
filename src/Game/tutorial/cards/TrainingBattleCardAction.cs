/*
 * Teaches one handling of a card, chosen by m_Action. The base class waits for IsReady and
 * IsPayable, pauses the battle and runs Teach, which locks the other ways to use the card and
 * returns the routine that waits for the right one. Release undoes the locks of all the actions,
 * also when the step is stopped midway.
 */
namespace Quorvex.Game;

/// <summary>Has the player look at a card, choose it, play it or turn it.</summary>
public sealed class TrainingBattleCardAction : TrainingCardModule
{
    public enum Action { MarkOnly, SelectCard, DeployCard, TurnCard }

    [Slot] private Action m_Action;

    /// <summary>Where it has to be played.</summary>
    [Slot] private TrainingUtility.DeployLimitDefinition m_DeployLimit = new();

    /// <summary>
    /// Only a deployment has to wait: for its target, and for the charge if the card is the race
    /// card itself.
    /// </summary>
    protected override bool IsReady(QXBattleCard card) =>
        m_Action != Action.DeployCard || ((card is not QXRaceCard || IsCharged) && m_DeployLimit.HasTarget);

    protected override bool IsPayable(QXBattleCard card) => m_Action != Action.DeployCard || QXBattle.Instance!.Control.CanDeploy(card.Index);

    protected override IEnumerator Teach(QXBattle battle, TrainingStoryBoard board, QXBattleCard card)
    {
        // Set aside there, the card would wait for a battle that waits for the card.
        RaceCard?.DeployFilter = static _ => false;
        // These routines run only once the caller steps them, so for a race card that is to be
        // deployed, Deploy's own filter replaces the refusing one.
        return m_Action switch
        {
            Action.SelectCard => Select(battle, board, card),
            Action.DeployCard => Deploy(battle, board, card),
            Action.TurnCard => Turn(battle, board, card),
            _ => Mark(board, card),
        };
    }

    protected override void Release(QXBattleCard card)
    {
        RaceCard?.DeployFilter = null;
        (card.DeployFilter, card.DeployModifier, card.TurnAction) = (null, null, null);
        card.AllowDrag = card.AllowDeploy = card.AllowTurn = true;
    }

    private IEnumerator Mark(TrainingStoryBoard board, QXBattleCard card)
    {
        yield return board.Show(this, tweenBackground: true, blockRaycast: true);
        Lift(card);
        // Taps fall through the lifted card to the board, whose click count WaitClick watches.
        // GiveBack turns blocking on again.
        TrainingUtility.SetBlockRaycasts(MarkRoot, false);
        yield return board.WaitClick();
    }

    private IEnumerator Select(QXBattle battle, TrainingStoryBoard board, QXBattleCard card)
    {
        card.AllowDrag = false;
        yield return board.Show(this, tweenBackground: true, blockRaycast: false);
        // The hand comes after Show, which clears the board first and would hide it.
        board.Gesture.ShowTouch(Lift(card));
        while (card.IsActive && !IsSelected(battle, card))
            yield return null;
    }

    private IEnumerator Deploy(QXBattle battle, TrainingStoryBoard board, QXBattleCard card)
    {
        // The trace accepts the play and notes it, and moves the drop to the lesson's target
        // unless the limit is Free.
        var trace = new TrainingUtility.CardDeployTrace(m_DeployLimit);
        (card.DeployFilter, card.DeployModifier, card.AllowTurn) = (trace.OnDeploy, trace.OnModify, false);
        yield return board.Show(this, tweenBackground: !IsSelected(battle, card), blockRaycast: false);
        var slot = Lift(card);
        board.Gesture.ShowDrag(() => slot.WorldRect.Center, () => battle.Camera.ToScreen(m_DeployLimit.TargetPosition, out var to) ? to : default, () => board.Words);
        while (card.IsActive && !trace.IsDeployed)
        {
            // The field brightens while the card is selected and darkens again if the player lets
            // go of it.
            board.IsDark = !IsSelected(battle, card);
            yield return null;
        }
    }

    private IEnumerator Turn(QXBattle battle, TrainingStoryBoard board, QXBattleCard card)
    {
        var isTurned = false;
        (card.AllowDeploy, card.TurnAction) = (false, () => isTurned = true);
        yield return board.Show(this, tweenBackground: !IsSelected(battle, card), blockRaycast: false);
        var slot = Lift(card);
        board.Gesture.ShowDrag(() => slot.WorldRect.Center, () => slot.WorldRect.Center with { Y = slot.WorldRect.Y });
        // The callback only reports the turn; the lesson stays until the card has left the Turning
        // state.
        while (card.IsActive && (!isTurned || card.CurrentState == QXBattleCard.State.Turning))
            yield return null;
    }
}
