namespace Quorvex.Content;

/// <param name="Start">In seconds.</param>
/// <param name="Length">In seconds; struck and plucked instruments do not heed it.</param>
/// <param name="Pitch">Waves a second.</param>
/// <param name="Volume">From 0 to 1.</param>
internal readonly record struct Note(double Start, double Length, float Pitch, float Volume)
{
    /// <summary>What may stand behind a note.</summary>
    public static readonly char[] Strengths = ['!', '~', '?'];

    /// <summary>How hard the mark of a note asks to strike.</summary>
    public static float Strength(string mark) => mark[^1] switch { '!' => 1, '~' => 0.67f, '?' => 0.55f, _ => 0.78f };
}
