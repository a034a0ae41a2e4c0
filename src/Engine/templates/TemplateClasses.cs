using System.Reflection;

namespace Quorvex;

/// <summary>Tells that templates may name the classes of this assembly's namespace.</summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
public sealed class TemplateClassesAttribute(string space) : Attribute
{
    public string Space => space;
}

/// <summary>Lets an attribute of any element add a component of its own and fill one field of it.</summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
public sealed class TemplateAliasAttribute(string attribute, Type component, string fieldName) : Attribute
{
    public string Attribute => attribute;
    public Type Component => component;
    public string FieldName => fieldName;
}

/// <summary>The classes that templates know by name: the engine's, and those of the assemblies that were added.</summary>
internal sealed class TemplateClasses
{
    // The last added is asked first, the engine last: its own helpers must not hide a class of the game.
    private readonly List<(Assembly Assembly, string Space)> spaces = [(typeof(TemplateClasses).Assembly, "Quorvex")];
    private readonly Dictionary<string, Type?> known = [];

    public Dictionary<string, TemplateAliasAttribute> Aliases { get; } = [];

    public void Add(Assembly assembly)
    {
        foreach (var space in assembly.GetCustomAttributes<TemplateClassesAttribute>())
            spaces.Insert(0, (assembly, space.Space));
        foreach (var alias in assembly.GetCustomAttributes<TemplateAliasAttribute>())
            Aliases[alias.Attribute] = alias;
        known.Clear();
    }

    /// <summary>The class of this name; "Outer+Inner" names one inside another.</summary>
    public Type? Find(string name)
    {
        if (!known.TryGetValue(name, out var type))
            known.Add(name, type = spaces.Select(space => space.Assembly.GetType($"{space.Space}.{name}")).FirstOrDefault(found => found is not null));
        return type;
    }
}
