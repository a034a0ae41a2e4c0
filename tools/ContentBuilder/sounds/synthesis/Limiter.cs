namespace Quorvex.Content;

/// <summary>Turns down short peaks before they come, so that nothing clips.</summary>
internal static class Limiter
{
    private const float Loudest = 0.89f;
    private const int Ahead = Sound.Rate / 400;

    public static void Run(Stereo sound)
    {
        var gains = new float[sound.Length];
        for (var i = 0; i < sound.Length; i++)
            gains[i] = Math.Min(1, Loudest / Math.Max(Loudest, Math.Max(Math.Abs(sound.Left[i]), Math.Abs(sound.Right[i]))));
        // Down within the time ahead, and up again slowly.
        var gain = 1f;
        for (var i = sound.Length - 1; i >= 0; i--)
            gains[i] = gain = Math.Min(gains[i], gain + 1f / Ahead);
        gain = 1;
        for (var i = 0; i < sound.Length; i++)
        {
            gain = Math.Min(gains[i], gain + 1f / (Sound.Rate / 10));
            sound.Left[i] *= gain;
            sound.Right[i] *= gain;
        }
    }
}
