namespace Quorvex;

/// <summary>The elements of templates and the components that each brings; ui and node are bare.</summary>
internal static class BuiltInElements
{
    private static readonly Dictionary<string, string[]> Components = new()
    {
        ["image"] = ["Image"],
        ["raw"] = ["RawImage"],
        ["label"] = ["Label"],
        ["button"] = ["Button", "Image", "Label"],
        ["toggle"] = ["Toggle", "Image", "Label"],
        ["input"] = ["TextInput", "Image", "EntryText"],
        ["scroll"] = ["ScrollView"],
        ["pager"] = ["Pager"],
        ["row"] = ["Row"],
        ["column"] = ["Column"],
        ["grid"] = ["Grid"],
        ["lanes"] = ["Lanes"],
        ["flow"] = ["Flow"],
        ["touch"] = ["TouchArea"],
        ["figure"] = ["Figure"],
        ["mesh"] = ["MeshRenderer"],
        ["camera"] = ["Camera"],
        ["light"] = ["Light"],
        ["particles"] = ["Particles"],
        ["line"] = ["Line"],
        ["box"] = ["BoxCollider"],
    };

    public static IEnumerable<string> Names => Components.Keys.Concat(["ui", "node"]);

    public static bool Contains(string element) => element is "ui" or "node" || Components.ContainsKey(element);

    /// <summary>Whether the element is a point in space and no rectangle. Particles can be both.</summary>
    public static bool StandsInWorld(string element, Node? outer) =>
        element is "node" or "mesh" or "camera" or "light" or "figure" or "line" or "box" || (element == "particles" && outer is not UiNode);

    public static bool IsMissing(string element) => Components.TryGetValue(element, out var names) && names.Any(name => Class(name) is null);

    public static IEnumerable<Type> Classes(string element) =>
        Components.TryGetValue(element, out var names) ? names.Select(Class).OfType<Type>() : [];

    private static Type? Class(string name) => typeof(BuiltInElements).Assembly.GetType($"Quorvex.{name}");
}
