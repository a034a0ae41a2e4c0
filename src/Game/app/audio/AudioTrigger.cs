namespace Quorvex.Game;

/// <summary>Lets buttons and animations play an effect.</summary>
public sealed class AudioTrigger : Component
{
    public void PlaySound(Sound clip) => KSAudioManager.Instance?.PlaySound(clip);
}
