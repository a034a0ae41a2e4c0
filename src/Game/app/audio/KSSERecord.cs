namespace Quorvex.Game;

/// <summary>An effect that plays or is about to play again.</summary>
public sealed class KSSERecord
{
    /// <summary>The name of its clip.</summary>
    public required string m_GroupName;

    /// <summary>The plays still to come, this one included; <see cref="KSAudioManager.INFINITE_LOOP"/> never ends.</summary>
    public int m_PlayCount;

    public required SoundSource m_AudioSource;

    /// <summary>Game seconds since it was started.</summary>
    public float m_AccTime;
}
