namespace Quorvex.Content;

/// <summary>Samples for both ears.</summary>
internal sealed class Stereo(int length)
{
    public float[] Left { get; private set; } = new float[length];
    public float[] Right { get; private set; } = new float[length];
    public int Length => Left.Length;

    public static int Samples(double seconds) => (int)(seconds * Sound.Rate);

    public void Grow(int length)
    {
        if (length <= Length)
            return;
        var (left, right) = (Left, Right);
        Array.Resize(ref left, length);
        Array.Resize(ref right, length);
        (Left, Right) = (left, right);
    }

    /// <summary>A part of this, which may begin before it and end after it where it is a loop.</summary>
    public Stereo Cut(int start, int length)
    {
        var part = new Stereo(length);
        for (var i = 0; i < length; i++)
        {
            var from = (start + i) % Length;
            if (from < 0)
                from += Length;
            (part.Left[i], part.Right[i]) = (Left[from], Right[from]);
        }
        return part;
    }

    /// <summary>What goes on after the end sounds at the beginning again.</summary>
    public Stereo Fold(int length)
    {
        var folded = new Stereo(length);
        for (var i = 0; i < Length; i++)
        {
            folded.Left[i % length] += Left[i];
            folded.Right[i % length] += Right[i];
        }
        return folded;
    }

    /// <summary>Adds samples of one voice from a certain moment on.</summary>
    public void Add(ReadOnlySpan<float> voice, int start, float left, float right)
    {
        var lefts = Left.AsSpan(start, voice.Length);
        var rights = Right.AsSpan(start, voice.Length);
        for (var i = 0; i < voice.Length; i++)
        {
            lefts[i] += left * voice[i];
            rights[i] += right * voice[i];
        }
    }

    public void Add(Stereo other, float volume)
    {
        for (var i = 0; i < other.Length; i++)
        {
            Left[i] += volume * other.Left[i];
            Right[i] += volume * other.Right[i];
        }
    }

    public void Scale(float volume)
    {
        for (var i = 0; i < Length; i++)
        {
            Left[i] *= volume;
            Right[i] *= volume;
        }
    }
}
