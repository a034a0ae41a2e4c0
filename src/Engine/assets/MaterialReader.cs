/*
 * Turns the bytes of an element file into a material, judging each underscore setting by its text
 * alone: the first form that fits, colour, then numbers, then "bundle:texture", decides which
 * setter gets it.
 */
using System.Globalization;
using System.Numerics;

namespace Quorvex;

/// <summary>Reads a material's file: its shader, and the values whose names begin with "_".</summary>
internal static class MaterialReader
{
    public static Material Read(string name, byte[] file)
    {
        var element = ElementFile.Read(file);
        var material = new Material(element.Find("shader")?.Value ?? "") { Name = name };
        // A value that fits no form is skipped without an error, and so is a "queue" that is no
        // integer.
        foreach (var (setting, value) in element.Settings.Select(setting => (setting.Name, setting.Value)))
            if (setting == "queue" && int.TryParse(value, CultureInfo.InvariantCulture, out var queue))
                material.RenderQueue = queue;
            else if (!setting.StartsWith('_'))
                continue;
            else if (Color.TryParse(value, out var color))
                material.SetColor(setting, color);
            else if (ReadNumbers(value) is { } numbers)
                material.SetVector(setting, numbers);
            else if (value.Split(':') is [var bundle, var texture])
                material.SetTexture(setting, Assets.Find(bundle)?.Load<Texture>(texture));
        return material;
    }

    /// <summary>
    /// Takes one to four numbers parted by commas and leaves the rest zero: "0.5,2" gives (0.5, 2,
    /// 0, 0). A fifth part, or one that is no number, gives null, and the caller goes on to try a
    /// texture.
    /// </summary>
    private static Vector4? ReadNumbers(string text)
    {
        var result = Vector4.Zero;
        var parts = text.Split(',');
        for (var i = 0; i < parts.Length; i++)
        {
            if (i > 3 || !float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out var number))
                return null;
            result[i] = number;
        }
        return result;
    }
}
