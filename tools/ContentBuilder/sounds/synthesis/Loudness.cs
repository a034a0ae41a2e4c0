namespace Quorvex.Content;

/// <summary>How loud something is to the ear, which hears little of the depths and much around 3000 waves a second.</summary>
internal static class Loudness
{
    private const int Window = Sound.Rate / 5, Hop = Window / 4;

    /// <summary>
    /// By the moments of a fifth of a second: the loudest one of an effect, or what a piece of music comes to without its pauses.
    /// In decibels; silence gives a very low number.
    /// </summary>
    public static double Of(Stereo sound, bool isMusic)
    {
        var energy = new double[sound.Length / Hop + 1];
        Add(sound.Left, energy);
        Add(sound.Right, energy);
        var moments = new double[Math.Max(1, energy.Length - 3)];
        for (var i = 0; i < moments.Length; i++)
            moments[i] = energy.Skip(i).Take(Window / Hop).Sum() / Window;
        if (!isMusic)
            return Decibels(moments.Max());
        var heard = moments.Where(moment => Decibels(moment) > -70).DefaultIfEmpty().Average();
        return Decibels(moments.Where(moment => moment >= heard / 10).DefaultIfEmpty().Average());
    }

    private static double Decibels(double energy) => 10 * Math.Log10(energy + 1e-12) - 0.69;

    /// <summary>Weighted as recommendation BS.1770 of the ITU says.</summary>
    private static void Add(float[] samples, double[] energy)
    {
        double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            var head = samples[i] + 1.69065929318241 * a1 - 0.73248077421585 * a2;
            var lifted = 1.53512485958697 * head - 2.69169618940638 * a1 + 1.19839281085285 * a2;
            (a2, a1) = (a1, head);
            var body = lifted + 1.99004745483398 * b1 - 0.99007225036621 * b2;
            var weighted = body - 2 * b1 + b2;
            (b2, b1) = (b1, body);
            energy[i / Hop] += weighted * weighted;
        }
    }
}
