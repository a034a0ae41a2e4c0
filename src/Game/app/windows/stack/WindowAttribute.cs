using System.Reflection;

namespace Quorvex.Game;

/// <summary>Names the template of a window's class, a file of <c>resource/window</c>, so that those who open it need not.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class WindowAttribute(string template) : Attribute
{
    public string Template => template;

    internal static string TemplateOf<T>() where T : UIGenericWindow => typeof(T).GetCustomAttribute<WindowAttribute>()?.Template
        ?? throw new InvalidOperationException($"{typeof(T).Name} does not say which template it has: add [Window(\"...\")]");
}
