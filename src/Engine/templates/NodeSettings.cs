using System.Numerics;

namespace Quorvex;

/// <summary>The settings that belong to a node and not to a component.</summary>
internal static class NodeSettings
{
    /// <summary>False when the setting is none of the node's.</summary>
    public static bool Apply(MadeNode made, Setting setting)
    {
        var node = made.Node;
        switch (setting.Name)
        {
            case "name": node.Name = setting.Value; return true;
            case "active": node.Active = Read<bool>(setting); return true;
            case "layer": node.Layer = Read<int>(setting); return true;
            case "tag": node.Tag = setting.Value; return true;
            case "pos": node.LocalPosition = Read<Vector3>(setting); return true;
            case "rot": node.LocalEulerAngles = Read<Vector3>(setting); return true;
            case "scale": node.LocalScale = Read<Vector3>(setting); return true;
            default: return false;
        }
    }

    private static T Read<T>(Setting setting) => ValueText.TryRead(typeof(T), setting.Value, out var value) ? (T)value!
        : throw new TemplateMistake($"\"{setting.Value}\" does not fit; {setting.Name} must be {ValueText.Describe(typeof(T))}");
}
