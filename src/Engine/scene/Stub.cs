/*
 * Models a small scene tree in plain lists and properties: nodes hold children and components, and
 * signals hold bound component methods. Destroying a node or switching it off only sets its own
 * value, and nothing is passed on to children or components.
 */
using System.Numerics;
namespace Quorvex;
#pragma warning disable
[AttributeUsage(AttributeTargets.Field)] public sealed class SlotAttribute : Attribute { public bool Optional { get; set; } }
/// <summary>
/// GetBelow tries the node's own components, then each child's subtree in list order, and gives
/// null when none fits. Nodes that are inactive or destroyed are searched too.
/// </summary>
public class Node { public bool IsDestroyed; public void Destroy(){IsDestroyed=true;} public T? GetBelow<T>(bool b) where T:Component { var c = Components.OfType<T>().FirstOrDefault(); if (c!=null) return c; foreach (var x in Children) if (x.GetBelow<T>(b) is {} y) return y; return null; } public string Name { get; set; } = ""; public bool Active { get; set; } = true; public int Layer { get; set; } public string Tag { get; set; } = "";
  public Vector3 LocalPosition { get; set; } public Vector3 LocalEulerAngles { get; set; } public Vector3 LocalScale { get; set; } = Vector3.One; public Node? Parent; public List<Node> Children = []; public List<Component> Components = [];
  internal Component Add(Type t) { var c = (Component)Activator.CreateInstance(t, true)!; c.Node = this; Components.Add(c); return c; }
  public void SetParent(Node p, bool keep) { Parent = p; p.Children.Add(this); } }
public class UiNode : Node { public Vector2 Size { get; set; } }
public abstract class Component { public Node Node = null!; public bool Enabled { get; set; } = true; }
/// <summary>
/// The flag has tells a bound null, passed as one argument, from no argument at all. Raise invokes
/// in binding order, and an exception ends the walk.
/// </summary>
public class Signal { public void Raise() { foreach (var (c,m,a) in Bound) m.Invoke(c,a); } public List<(Component, System.Reflection.MethodInfo, object?[])> Bound = []; internal void Bind(Component c, System.Reflection.MethodInfo m, object? a, bool has) => Bound.Add((c, m, has ? [a] : [])); }
public class Signal<T> : Signal { }
public static class Clock { public static long Frame; }
