using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>
/// Reads the attributes of the art files: numbers are separated by blanks, entries of a list by commas.
/// A mistake ends in an ArtException that names file and line.
/// </summary>
internal static class ArtXml
{
    public static ArtException Mistake(this XElement element, string text) =>
        new(new ArtMistake(element.BaseUri, ((IXmlLineInfo)element).LineNumber, text));

    public static string Text(this XElement element, string name, string otherwise = "") =>
        element.Attribute(name)?.Value ?? otherwise;

    public static bool Flag(this XElement element, string name) => element.Text(name) == "yes";

    public static float Number(this XElement element, string name, float otherwise = 0) =>
        element.Attribute(name) is { } attribute ? ParseNumber(element, attribute.Value) : otherwise;

    public static float[] Numbers(this XElement element, string name) => ParseNumbers(element, element.Text(name));

    /// <summary>At least that many.</summary>
    public static float[] Numbers(this XElement element, string name, int count)
    {
        var numbers = element.Numbers(name);
        return numbers.Length >= count ? numbers : throw element.Mistake($"'{name}' needs {count} numbers.");
    }

    /// <summary>One number stands for all three.</summary>
    public static Vector3 Vector(this XElement element, string name, Vector3 otherwise = default) =>
        element.Numbers(name) switch
        {
            [var x, var y, var z] => new Vector3(x, y, z),
            [var all] => new Vector3(all),
            [] => otherwise,
            _ => throw element.Mistake($"'{name}' takes one number or three."),
        };

    /// <summary>Entries of at least that many numbers each.</summary>
    public static float[][] List(this XElement element, string name, int count)
    {
        var entries = element.Text(name).Split(',').Select(entry => ParseNumbers(element, entry)).ToArray();
        return entries.All(entry => entry.Length >= count)
            ? entries
            : throw element.Mistake($"Each entry of '{name}' needs {count} numbers.");
    }

    public static Vector2[] Points(this XElement element, string name) =>
        element.List(name, 2).Select(pair => new Vector2(pair[0], pair[1])).ToArray();

    public static Vector3 Colour(this XElement element, string name, string otherwise = "FFFFFF") =>
        ParseColour(element, element.Text(name, otherwise));

    public static Curve Curve(this XElement element, string name, string otherwise) =>
        Quorvex.Curve.TryParse(element.Text(name, otherwise)) ?? throw element.Mistake($"'{name}' holds no keys.");

    public static Vector3 ParseColour(XElement element, string hex) =>
        uint.TryParse(hex, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var value)
            ? new Vector3(value >> 16 & 255, value >> 8 & 255, value & 255) / 255
            : throw element.Mistake($"'{hex}' is no colour.");

    public static bool TryParseNumber(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    private static float ParseNumber(XElement element, string text) =>
        TryParseNumber(text, out var number) ? number : throw element.Mistake($"'{text}' is no number.");

    private static float[] ParseNumbers(XElement element, string text) =>
        text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Select(part => ParseNumber(element, part)).ToArray();
}
