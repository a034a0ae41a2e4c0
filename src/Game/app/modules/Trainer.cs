using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Leads through a module of the tutorial. Lobby and battle know no more of it.</summary>
public abstract class Trainer : Component
{
    /// <summary>Who fights in the battle to come; none outside of one.</summary>
    public virtual TrainingPlayers? Players => null;

    /// <summary>The module is ready for its lesson.</summary>
    public abstract void Initial();

    /// <summary>The battle is over.</summary>
    public virtual void Finish(bool hasWon) { }
}
