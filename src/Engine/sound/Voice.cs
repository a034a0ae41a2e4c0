namespace Quorvex;

/// <summary>One play of a sound. The main thread turns its knobs while the sound card's thread listens.</summary>
internal sealed class Voice
{
    /// <summary>Frames over which a change of volume is spread, since a jump would click.</summary>
    private const float Glide = 256;

    private readonly SoundDecoder decoder;
    private readonly short[] slice = new short[2 * Sound.SliceLength];
    private readonly float left, right;
    private int at, end;
    private float gain;

    /// <param name="sound">What to play.</param>
    /// <param name="volume">From 0 to 1.</param>
    /// <param name="isLooping">Begins again at the end.</param>
    /// <param name="pan">From -1 (left) to 1; equally loud wherever it is.</param>
    public Voice(Sound sound, float volume, bool isLooping, float pan)
    {
        (right, left) = MathF.SinCos((pan + 1) * MathF.PI / 4);
        (left, right) = (left * MathF.Sqrt(2), right * MathF.Sqrt(2));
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
            stereo[i] += gain * left * slice[at++];
            stereo[i + 1] += gain * right * slice[at++];
        }
        return !IsStopping || gain > 0;
    }
}
