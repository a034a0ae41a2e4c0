namespace Quorvex.Game;

/// <summary>Stands on a module and may have another one of the step played in its place.</summary>
public abstract class TrainingStepJumper : Component
{
    [Slot] public Node m_JumpToStep;

    public abstract bool IsJump();
}

/// <summary>Leaves out what explains a race to a player who fights with it already.</summary>
public sealed class TrainingJumpIfRaceAlreadySelected : TrainingStepJumper
{
    [Slot] private KSGlobalEnum.RACE_TYPE m_Race;

    public override bool IsJump() => QXClient.Account is { DeckList: { } decks, Deck: var chosen }
        && AutoGen.CardDeck.Resolve(decks.ElementAtOrDefault(chosen).ID)?.Race == (int)m_Race;
}
