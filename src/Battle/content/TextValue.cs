using System.Globalization;

namespace Quorvex.Battle;

/// <summary>
/// A parameter that a record holds as text, parsed once. A text that is no number reads as 0 here; where a number must
/// stand, the content refuses the record as a whole.
/// </summary>
public readonly struct TextValue
{
    public TextValue(string text)
    {
        Text = text;
        IsInt = int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole);
        IsDecimal = float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var real) && float.IsFinite(real);
        Int = whole;
        Fixed = IsDecimal ? new(real) : FInt32.Zero;
    }

    public string Text { get; }
    public int Int { get; }
    public FInt32 Fixed { get; }
    public bool IsInt { get; }
    public bool IsDecimal { get; }
    public bool IsByte => IsInt && Int is >= byte.MinValue and <= byte.MaxValue;

    public static implicit operator TextValue(string text) => new(text);
    public override string ToString() => Text;
}
