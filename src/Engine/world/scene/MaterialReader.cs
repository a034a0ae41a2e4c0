/*
 * Turns an element into a material by trying each setting's text as a colour, then as a texture
 * written "bundle:name", then as numbers. The first reading that succeeds wins, so the order of
 * the tests matters. What fits none is logged and left out, and the material is still returned.
 */
using System.Globalization;
using System.Numerics;

namespace Quorvex;

/// <summary>Reads a material's file: &lt;material shader="blue" _TintColor="#FF000080"/&gt;.</summary>
internal static class MaterialReader
{
    public static Material Read(string name, Element element)
    {
        Material material = new(new Shader(element.Find("shader")?.Value ?? "")) { Name = name };
        // A queue that is no whole number is not dropped here but goes on to the later tests under
        // its own name.
        foreach (Setting setting in element.Settings)
            if (setting.Name == "queue" && int.TryParse(setting.Value, CultureInfo.InvariantCulture, out int queue))
                material.RenderQueue = queue;
            else if (setting.Name is "shader")
                continue;
            else if (Color.TryParse(setting.Value, out Color colour))
                material.Set(setting.Name, colour);
            else if (setting.Value.Contains(':') && Assets.Find(setting.Value[..setting.Value.IndexOf(':')]) is { } bundle)
                material.Set(setting.Name, bundle.Load<Texture>(setting.Value[(setting.Value.IndexOf(':') + 1)..]));
            else if (Numbers(setting.Value) is { } numbers)
                material.Set(setting.Name, numbers);
            else
                Log.ErrorOnce($"{setting.Place}: \"{setting.Value}\" is no colour, no number and no texture");
        return material;
    }

    private static Vector4? Numbers(string text)
    {
        Vector4 numbers = default;
        string[] parts = text.Split(',');
        // "1,2" gives (1, 2, 0, 0); a fifth part or one unreadable part rejects the whole text.
        for (int i = 0; i < parts.Length; i++)
            if (i > 3 || !float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out float number))
                return null;
            else
                numbers[i] = number;
        return numbers;
    }
}
