using SkiaSharp;

namespace Quorvex;

/// <summary>A font asset. One for a certain language has a name that ends with it, as in "NotoSansCJK@ja_jp".</summary>
public sealed class Font
{
    private readonly Lazy<SKTypeface?> face;

    internal Font(string name, Func<SKTypeface?> open) => (Name, face) = (name, new(open));

    public string Name { get; }

    /// <summary>Opened when the first letter is looked for.</summary>
    internal SKTypeface? Face => face.Value;

    internal static Font? Read(string name, byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        return SKTypeface.FromData(data) is { } face ? new Font(name, () => face) : null;
    }
}
