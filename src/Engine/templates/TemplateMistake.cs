namespace Quorvex;

/// <summary>Something in a template does not fit. The loader reports it with its line and goes on with the next setting.</summary>
internal sealed class TemplateMistake(string text) : Exception(text);
