namespace Quorvex;

/// <summary>Names how a material is drawn. For a <see cref="Figure"/> it is a look, such as blue, red, phantom, frozen or preview.</summary>
public sealed record Shader(string Name);
