namespace Quorvex.Game;

// What makes a battle stand still. It goes on when no reason is left.
public sealed partial class QXBattle
{
    private bool isAsking, isMinimised, isTaught;

    /// <summary>The battle stands. Setting it is for lessons, which let the player go on with his cards meanwhile.</summary>
    public bool Pause
    {
        get => isAsking || isMinimised || isTaught;
        set
        {
            isTaught = value;
            UpdatePause();
        }
    }

    /// <summary>The player is kept from the battle: what he drags goes back.</summary>
    public bool IsInterrupted => isAsking || isMinimised;

    /// <summary>An offline match waits while nobody can see it.</summary>
    protected override void OnAppPause(bool isPaused)
    {
        isMinimised = isPaused && Data.IsSingle;
        UpdatePause();
    }

    private void UpdatePause() => Clock?.Pause = Pause;
}
