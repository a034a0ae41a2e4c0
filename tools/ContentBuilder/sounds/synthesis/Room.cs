namespace Quorvex.Content;

/// <summary>What walls give back: eight ways of different lengths that feed each other and lose height and strength.</summary>
internal sealed class Room
{
    private static readonly int[] Lengths = [1423, 1777, 2137, 2473, 2777, 3163, 3547, 3931];
    private static readonly int[] Scatterers = [142, 379, 107, 277];

    private readonly float[][] ways = Array.ConvertAll(Lengths, length => new float[length]);
    private readonly float[][] scatter = [.. Scatterers.Concat(Scatterers.Select(length => length + 23)).Select(length => new float[length])];
    private readonly float[] losses;
    private readonly float[] dull = new float[8], back = new float[8];
    private readonly int[] at = new int[8], scatterAt = new int[8];
    private Filter left, right;

    /// <param name="seconds">Until a thousandth is left.</param>
    private Room(float seconds)
    {
        losses = Array.ConvertAll(Lengths, length => MathF.Pow(0.001f, length / (seconds * Sound.Rate)));
        left.Tune(220, 0.7f);
        right.Tune(220, 0.7f);
    }

    public static Stereo Answer(Stereo sound, float seconds)
    {
        var room = new Room(seconds);
        var answer = new Stereo(sound.Length);
        for (var i = 0; i < sound.Length; i++)
            (answer.Left[i], answer.Right[i]) = room.Next(sound.Left[i], sound.Right[i]);
        return answer;
    }

    private (float Left, float Right) Next(float left, float right)
    {
        // Low tones would only boom.
        (left, right) = (Scatter(0, this.left.Run(left, Pass.High)), Scatter(4, this.right.Run(right, Pass.High)));

        var (back, sum) = (this.back, 0f);
        for (var i = 0; i < 8; i++)
        {
            dull[i] += (ways[i][at[i]] - dull[i]) * 0.55f;
            back[i] = dull[i] * losses[i];
            sum += back[i];
        }
        sum /= 4;
        for (var i = 0; i < 8; i++)
        {
            ways[i][at[i]] = back[i] - sum + ((i & 1) == 0 ? left : right);
            if (++at[i] == ways[i].Length)
                at[i] = 0;
        }
        return (back[0] - back[2] + back[4] - back[6], back[1] - back[3] + back[5] - back[7]);
    }

    private float Scatter(int first, float sample)
    {
        for (var i = first; i < first + 4; i++)
        {
            var line = scatter[i];
            var old = line[scatterAt[i]];
            var fresh = sample + 0.6f * old;
            line[scatterAt[i]] = fresh;
            sample = old - 0.6f * fresh;
            if (++scatterAt[i] == line.Length)
                scatterAt[i] = 0;
        }
        return sample;
    }
}
