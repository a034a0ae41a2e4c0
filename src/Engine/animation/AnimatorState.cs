using System.Globalization;

namespace Quorvex;

/// <summary>A state of an <see cref="Animator"/>.</summary>
/// <param name="clip">What plays in it, under the name of the state; without tracks it is the rest pose.</param>
/// <param name="next">The state that follows the end, if any.</param>
/// <param name="time">The parameter that sets the time, from 0 to 1, instead of the clock.</param>
public sealed class AnimatorState(AnimationClip clip, string? next = null, string? time = null)
{
    public AnimationClip Clip => clip;
    public string Name => clip.Name;
    public string? Next => next;
    public string? Time => time;
}

/// <summary>A way from one state to another, taken as soon as all its conditions hold.</summary>
/// <param name="from">Null starts from any state.</param>
/// <param name="to">Where it leads.</param>
/// <param name="conditions">Names of triggers and flags, "!Flag" for one that is off, "Number=2".</param>
/// <param name="blend">Seconds that the poses take to change over.</param>
public sealed class AnimatorTransition(string? from, string to, string conditions = "", double blend = 0)
{
    public string? From => from;
    public string To => to;
    public double Blend => blend;

    internal AnimatorCondition[] Conditions { get; } =
        [.. conditions.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(AnimatorCondition.Parse)];
}

/// <summary>A parameter has, or has not, a value.</summary>
internal readonly record struct AnimatorCondition(string Parameter, double Value, bool Differs)
{
    /// <exception cref="FormatException">What stands behind the "=" is no number.</exception>
    public static AnimatorCondition Parse(string text) => text.Split('=') switch
    {
        [var name, var number] => new(name, double.Parse(number, CultureInfo.InvariantCulture), false),
        _ => new(text.TrimStart('!'), 0, text[0] != '!'),
    };

    public bool Holds(double value) => (value != Value) == Differs;
}
