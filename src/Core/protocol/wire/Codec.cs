namespace Quorvex;

/// <summary>The wire form of a type.</summary>
public abstract class Codec
{
    private int leastBytes;

    /// <summary>The fewest bytes that a value takes, by which a list's count is judged.</summary>
    public int LeastBytes => leastBytes > 0 ? leastBytes : leastBytes = Math.Max(1, Measure());

    /// <summary>Writes the first of the known values that has this type, else an empty one.</summary>
    public abstract void WriteBlank(ByteWriter writer, ReadOnlySpan<object> known);

    private int Measure()
    {
        var writer = new ByteWriter(64);
        WriteBlank(writer, []);
        return writer.Length;
    }
}

public abstract class Codec<T> : Codec
{
    public static readonly Codec<T> Wire = (Codec<T>)Codecs.Make(typeof(T));

    public abstract T Read(ref ByteReader reader);
    public abstract void Write(ByteWriter writer, T value);

    /// <summary>A value that says nothing.</summary>
    protected abstract T Blank { get; }

    public override void WriteBlank(ByteWriter writer, ReadOnlySpan<object> known)
    {
        foreach (var candidate in known)
        {
            if (candidate is not T value) continue;
            Write(writer, value);
            return;
        }
        Write(writer, Blank);
    }
}
