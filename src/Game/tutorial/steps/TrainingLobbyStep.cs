namespace Quorvex.Game;

/// <summary>What the town says while the player goes from battle to battle.</summary>
public sealed class TrainingLobbyStep : TrainingStep
{
    [Slot] public int CurrentStep, TotalStep = 1;

    /// <summary>The number of the text below the bar.</summary>
    [Slot] public int DescriptionID;

    /// <summary>Are switched on with the step.</summary>
    [Slot] public Node[] ActiveObjects = [];
}
