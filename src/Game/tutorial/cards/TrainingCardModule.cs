using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>A lesson with a card. The battle runs until the card is there and can be paid; only then it stops.</summary>
public abstract class TrainingCardModule : TrainingModule
{
    private const double LongestSaving = 6, LongestCharging = 60;

    /// <summary>Lies above all that is dark.</summary>
    [Slot] protected UiNode MarkRoot;

    private readonly List<TrainingUIMarkHelper> lifts = [];
    private bool hasBegun;

    internal override int NeededCard => hasBegun ? 0 : (m_Locator as TrainingBattleCardLocator)?.HandCard ?? 0;

    public override IEnumerator Run()
    {
        hasBegun = false;
        yield return Delay();
        QXBattleCard? card = null;
        yield return WaitFor(() => (card = Find()) is not null);
        if (card is not null)
            yield return WaitFor(() => IsReady(card), LongestCharging);
        if (card is null || !IsReady(card) || QXBattle.Instance is not { } battle || m_StoryBoard is not { } board)
            yield break;
        for (var left = LongestSaving; left > 0 && !IsPayable(card); left -= Passed)
            yield return null;
        hasBegun = true;
        if (!IsPayable(card))
            yield break;
        using var pause = PauseBattle();
        using var end = new AtEnd(() => GiveBack(card));
        // What the player was about to play would take the crystals away.
        if (battle.Hands.selectedCard is { } other && other != card)
        {
            other.DiscardDragComplete();
            other.Lock(QXBattleCard.MoveOption.AnimateToOrigin);
        }
        card.Interactable = true;
        yield return Teach(battle, board, card);
        board.Gesture.Hide();
        yield return board.Hide(this);
    }

    /// <summary>What the lesson needs beside its card is there. The player fights on until then.</summary>
    protected abstract bool IsReady(QXBattleCard card);

    protected virtual bool IsPayable(QXBattleCard card) => true;

    /// <summary>Ends when the player has done it.</summary>
    protected abstract IEnumerator Teach(QXBattle battle, TrainingStoryBoard board, QXBattleCard card);

    /// <summary>Gives the card back all that the lesson took from it.</summary>
    protected abstract void Release(QXBattleCard card);

    /// <summary>Brings the card with its place to the front.</summary>
    protected UiNode Lift(QXBattleCard card)
    {
        var slot = card.Node.GetAbove<QXBattleCardSlot>()!.Node;
        lifts.Add(TransformRestorable.Lift<TrainingUIMarkHelper>(slot, MarkRoot));
        return (UiNode)slot;
    }

    protected static bool IsSelected(QXBattle battle, QXBattleCard card) => battle.Hands.selectedCard == card;

    protected static QXBattleCard? RaceCard =>
        QXBattle.Instance?.Hands.GetCardWithIndex(QXBattleData.Instance.MainID.Index, QXBattleCardSystem.RACE_CARD_INDEX);

    protected static bool IsCharged => QXBattle.Instance?.Control.CanDeploy(QXBattleCardSystem.RACE_CARD_INDEX) == true;

    private void GiveBack(QXBattleCard card)
    {
        Release(card);
        TrainingUtility.SetBlockRaycasts(MarkRoot, true);
        for (var i = lifts.Count - 1; i >= 0; i--)
            lifts[i].RestoreAndDestroy();
        lifts.Clear();
        if (!card.Deploying)
            card.AnimateToOrigin();
    }

    private QXBattleCard? Find() => (m_Locator as TrainingBattleCardLocator)?.Find();
}
