namespace Quorvex.Game;

/// <summary>Plays an effect for screens that do not know what runs now.</summary>
public interface ISFXPlayable
{
    void PlaySFX(Sound? clip);
}
