namespace Quorvex;

/// <summary>Adds up all that plays. When much is loud at once it turns everything down for a moment, so nothing clips.</summary>
internal sealed class Mixer
{
    private const float Loudest = 0.98f, Recovery = 1f / (0.25f * Sound.Rate);

    private readonly Lock gate = new();
    private readonly List<Voice> voices = [];

    /// <summary>How much louder everything comes out than it was recorded.</summary>
    public float Gain { get; init; } = 1;

    /// <summary>To what share everything is turned down just now.</summary>
    public float Level { get; private set; } = 1;

    public Voice Play(Sound sound, float volume, bool isLooping, float pan = 0)
    {
        var voice = new Voice(sound, volume, isLooping, pan);
        lock (gate)
            voices.Add(voice);
        return voice;
    }

    /// <summary>The next frames, for both ears one after the other, from -1 to 1.</summary>
    public void Fill(Span<float> stereo)
    {
        stereo.Clear();
        lock (gate)
            for (var i = voices.Count - 1; i >= 0; i--)
                if (!voices[i].AddTo(stereo))
                    voices.RemoveAt(i);
        var scale = Gain / 32768;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            var (left, right) = (stereo[i] * scale, stereo[i + 1] * scale);
            var peak = MathF.Max(MathF.Abs(left), MathF.Abs(right));
            Level = MathF.Min(Level + (1 - Level) * Recovery, Loudest / MathF.Max(peak, Loudest));
            (stereo[i], stereo[i + 1]) = (left * Level, right * Level);
        }
    }
}
