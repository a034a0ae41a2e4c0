namespace Quorvex;

/// <summary>One play of a sound. The main thread turns its knobs while the sound card's thread listens.</summary>
internal sealed class Voice
{
    /// <summary>Frames over which a change of volume is spread, since a jump would click.</summary>
    private const float Glide = 256;

    private readonly SoundDecoder decoder;
    private readonly short[] slice = new short[2 * Sound.SliceLength];
    private int at, end;
    private float gain;

    public Voice(Sound sound, float volume, bool isLooping)
    {
        decoder = new(sound);
        decoder.Rewind();
        (Volume, gain, IsLooping) = (volume, volume, isLooping);
    }

    public volatile float Volume;
    public volatile bool IsLooping, IsStopping;

    /// <summary>Adds what it plays.</summary>
    /// <returns>False at its end.</returns>
    public bool AddTo(Span<float> stereo)
    {
        var target = IsStopping ? 0 : Volume;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            if (at == end)
            {
                (at, end) = (0, 2 * decoder.Next(slice));
                if (end == 0 && IsLooping)
                {
                    decoder.Rewind();
                    end = 2 * decoder.Next(slice);
                }
                if (end == 0)
                    return false;
            }
            gain += Math.Clamp(target - gain, -1 / Glide, 1 / Glide);
            stereo[i] += gain * slice[at++];
            stereo[i + 1] += gain * slice[at++];
        }
        return !IsStopping || gain > 0;
    }
}
