namespace Quorvex.Game;

/// <summary>How far a player has come in the tutorial.</summary>
public sealed class TrainingData
{
    /// <summary>The module that goes on with it.</summary>
    public string ModuleName = "";
    public int Step;
    public bool Finished;
}
