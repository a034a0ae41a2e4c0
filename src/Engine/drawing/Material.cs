using System.Numerics;

namespace Quorvex;

/// <summary>How something is drawn: a shader and the values it heeds, by their names in it.</summary>
public sealed class Material(string shader)
{
    private readonly Dictionary<string, Vector4> values = [];
    private readonly Dictionary<string, Texture?> textures = [];
    private readonly Dictionary<string, Vector4> placings = [];

    public string Name { get; set; } = "";

    internal IReadOnlyDictionary<string, Vector4> Values => values;

    public string Shader { get; set; } = shader;

    /// <summary>What has a higher number is drawn later.</summary>
    public int RenderQueue { get; set; }

    public bool Has(string name) => values.ContainsKey(name) || textures.ContainsKey(name);

    public float GetFloat(string name) => GetVector(name).X;
    public void SetFloat(string name, float value) => values[name] = new(value, 0, 0, 0);

    public Vector4 GetVector(string name) => values.GetValueOrDefault(name);
    public void SetVector(string name, Vector4 value) => values[name] = value;

    public Color GetColor(string name) => GetVector(name) is var v ? new(v.X, v.Y, v.Z, v.W) : default;
    public void SetColor(string name, Color value) => values[name] = value.ToVector();

    public Texture? GetTexture(string name) => textures.GetValueOrDefault(name);
    public void SetTexture(string name, Texture? value) => textures[name] = value;

    public Vector2 GetTextureScale(string name) => Placing(name) is var p ? new(p.X, p.Y) : default;
    public void SetTextureScale(string name, Vector2 value) => placings[name] = Placing(name) with { X = value.X, Y = value.Y };

    public Vector2 GetTextureOffset(string name) => Placing(name) is var p ? new(p.Z, p.W) : default;
    public void SetTextureOffset(string name, Vector2 value) => placings[name] = Placing(name) with { Z = value.X, W = value.Y };

    /// <summary>A material of its own with the same values.</summary>
    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, RenderQueue = RenderQueue };
        foreach (var (name, value) in values)
            copy.values[name] = value;
        foreach (var (name, value) in textures)
            copy.textures[name] = value;
        foreach (var (name, value) in placings)
            copy.placings[name] = value;
        return copy;
    }

    private Vector4 Placing(string name) => placings.TryGetValue(name, out var placing) ? placing : new(1, 1, 0, 0);
}
