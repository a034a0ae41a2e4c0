namespace Quorvex;

/// <summary>Plays one sound at a time, in real time whatever the game's clock does. Without a window it only keeps the time.</summary>
public sealed class SoundSource : Component
{
    private Sound? clip, take;
    private float volume = 1;
    private bool isMuted, isLooping, isPlaying;
    private double start, end;
    private Voice? voice;

    /// <summary>Another clip ends the one that plays.</summary>
    public Sound? Clip
    {
        get => clip;
        set
        {
            if (clip != value)
                Stop();
            clip = value;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            SetVoice();
        }
    }

    /// <summary>From -1 (left) to 1; holds from the next play on.</summary>
    public float Pan { get; set; }

    /// <summary>A muted sound goes on unheard.</summary>
    public bool Mute
    {
        get => isMuted;
        set
        {
            isMuted = value;
            SetVoice();
        }
    }

    /// <summary>Begins again at the end, without a gap. Switched off while it plays, it ends with this round.</summary>
    public bool Loop
    {
        get => isLooping;
        set
        {
            if (isLooping && IsPlaying)
                end = start + Math.Ceiling((Clock.Real - start) / take!.Length) * take.Length;
            isLooping = value;
            SetVoice();
        }
    }

    public bool IsPlaying => isPlaying && (isLooping || Clock.Real < end);

    /// <summary>Plays the clip from its start.</summary>
    public void Play()
    {
        Stop();
        if (clip is null || !IsActive)
            return;
        take = clip.NextTake();
        (isPlaying, start, end) = (true, Clock.Real, Clock.Real + take.Length);
        voice = Engine.Current?.Speaker?.Play(take, isMuted ? 0 : volume, isLooping, Pan);
    }

    public void Stop()
    {
        // What has run its time is left to fade out: the sound card is a little behind.
        if (IsPlaying && voice is not null)
            voice.IsStopping = true;
        (isPlaying, voice) = (false, null);
    }

    protected override void OnDeactivated() => Stop();

    private void SetVoice()
    {
        if (voice is not null)
            (voice.Volume, voice.IsLooping) = (isMuted ? 0 : volume, isLooping);
    }
}
