namespace Quorvex.Game;

/// <summary>A step of the tutorial. Below its node stand the modules that are played one after another.</summary>
public abstract class TrainingStep : Component
{
    /// <summary>The save point that follows.</summary>
    [Slot] public TrainingData NextStep = new();

    /// <summary>The one that the running module plays.</summary>
    public static TrainingStep? Current => TrainingBehaviour.Instance?.CurrentStepRoot?.Get<TrainingStep>();
}
