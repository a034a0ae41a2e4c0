namespace Quorvex.Game;

/// <summary>The part of the program that runs now: start-up, lobby or battle. The module manager drives it.</summary>
public abstract class QXModule : Component
{
    /// <summary>What it was opened for, if that has to be said. It is there before <see cref="OnLoad"/>.</summary>
    public object? Order { get; internal set; }

    /// <summary>Plays an effect once.</summary>
    public virtual void PlaySFX(Sound? clip) => KSAudioManager.Instance?.PlaySound(clip);

    /// <summary>Runs right after the module was made; only then is it loaded.</summary>
    public virtual IEnumerator OnLoad()
    {
        yield break;
    }

    /// <summary>Runs before the module is destroyed.</summary>
    public virtual IEnumerator OnUnload()
    {
        yield break;
    }

    /// <summary>The module is loaded, and the loading screen has gone.</summary>
    public virtual void OnLoaded() { }

    /// <summary>Escape was pressed while no window is open. False where there is no way back but out of the game.</summary>
    public virtual bool GoBack() => false;
}
