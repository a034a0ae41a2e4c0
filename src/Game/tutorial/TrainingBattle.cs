using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Leads through a battle of the tutorial.</summary>
public sealed class TrainingBattle : TrainingBehaviour
{
    /// <summary>Holds the button that passes over the battle.</summary>
    [Slot] private Node m_QuitFrame;

    public TrainingBattleStep? CurrentStep => CurrentStepRoot?.Get<TrainingBattleStep>();

    public override TrainingPlayers? Players =>
        CurrentStep is { } step ? new(step.PlayerID, step.NpcID, step.FriendID, step.NpcFriendID, step.GenerationSpeed) : null;

    public override void Initial()
    {
        m_QuitFrame.Active = true;
        base.Initial();
    }

    public void QuitTraining() => QXBattle.Instance?.NotifyQuit(SaveNextStep);

    /// <summary>A victory leads on; all else leads back to the last save point.</summary>
    public override void Finish(bool hasWon)
    {
        Stop();
        m_QuitFrame.Active = false;
        SendOverEvent(hasWon ? "1" : "0");
        if (hasWon)
            SaveNextStep();
    }

    protected override void OnCreate() => m_QuitFrame.Active = false;

    /// <summary>Cards that a later lesson needs cannot be touched, or the player would play them away.</summary>
    protected override void OnFrame()
    {
        if (QXBattle.Instance is not { Hands: { } hands })
            return;
        for (var slot = 0; slot < Quorvex.Battle.QXBattleCardSystem.MAX_MAIN_CARD; slot++)
            if (hands.GetCardWithIndex(QXBattleData.Instance.MainID.Index, slot) is { } card)
                card.Interactable = !IsNeeded(card.CardID);
    }

    private void SaveNextStep()
    {
        if (CurrentStep is { } step)
            QXModuleManager.SavedTraining = step.NextStep;
    }

    private bool IsNeeded(int card)
    {
        for (var i = 0; i < Modules.Count; i++)
            if (Modules[i].NeededCard == card)
                return true;
        return false;
    }
}
