/*
 * Keeps a shader and its values in two dictionaries, one for textures and one for vectors. Numbers
 * and colours are stored as vectors too, so whatever was set by one kind can be read as another. A
 * copy gets dictionaries of its own, yet the textures in them stay the same objects.
 */
using System.Numerics;

namespace Quorvex;

/// <summary>A shader with values by name, such as "_TintColor" or "_MainTex".</summary>
public sealed class Material
{
    private readonly Dictionary<string, Vector4> values;
    private readonly Dictionary<string, Texture?> textures;

    public Material(Shader shader) => (Shader, values, textures) = (shader, [], []);

    /// <summary>A copy that can be changed by itself.</summary>
    public Material(Material source)
    {
        (Name, Shader, RenderQueue) = (source.Name, source.Shader, source.RenderQueue);
        (values, textures) = (new(source.values), new(source.textures));
    }

    public string Name { get; set; } = "";
    public Shader Shader { get; set; }

    /// <summary>Lower numbers are drawn first.</summary>
    public int RenderQueue { get; set; } = 2000;

    /// <summary>
    /// Also true for a texture that was set to null, because its key stays.
    /// </summary>
    public bool Has(string name) => values.ContainsKey(name) || textures.ContainsKey(name);

    public float Number(string name) => Vector(name).X;

    public Vector4 Vector(string name) => values.GetValueOrDefault(name);

    /// <summary>White where none is set.</summary>
    public Color Color(string name) => values.TryGetValue(name, out Vector4 value) ? new(value.X, value.Y, value.Z, value.W) : Quorvex.Color.White;

    public Texture? Texture(string name) => textures.GetValueOrDefault(name);

    /// <summary>
    /// Fills X only: .5 becomes (.5, 0, 0, 0), which read as a colour has no alpha.
    /// </summary>
    public void Set(string name, float value) => values[name] = new(value, 0, 0, 0);

    public void Set(string name, Vector4 value) => values[name] = value;

    public void Set(string name, Color value) => values[name] = value.ToVector();

    public void Set(string name, Texture? value) => textures[name] = value;
}
