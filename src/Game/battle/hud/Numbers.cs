using System.Globalization;

namespace Quorvex.Game;

/// <summary>The texts of small numbers, which change often and are always the same few.</summary>
internal static class Numbers
{
    private static readonly string[] Small = [.. Enumerable.Range(0, 1000).Select(number => number.ToString(CultureInfo.InvariantCulture))];

    public static string Text(int number) =>
        (uint)number < (uint)Small.Length ? Small[number] : number.ToString(CultureInfo.InvariantCulture);
}
