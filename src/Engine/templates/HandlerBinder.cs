/*
 * Turns the text of a setting into bound operations of components. Bind splits the text into
 * calls, Parse takes each apart into target, name and argument, and Find looks for a component
 * with a fitting method and reads the argument for its parameter. Event uses the same steps for a
 * single call but returns the name and value without binding anything. What cannot be resolved is
 * thrown as TemplateMistake.
 */
using System.Reflection;

namespace Quorvex;

/// <summary>Binds operations of components to signals: "Show(2); #sound.Play(sounds:tap)".</summary>
internal sealed class HandlerBinder(TemplateValues values)
{
    public void Bind(object signal, Setting setting, MadeNode at)
    {
        // The type of the value that the signal sends, or null for a plain Signal.
        var given = signal.GetType().GetGenericArguments().FirstOrDefault();
        foreach (var call in Split(setting.Value))
        {
            var (target, name, argument) = Parse(call, setting.Scope, at);
            var (component, method, value) = Find(target, name, argument, given, setting.Scope, at);
            ((SignalBase)signal).Bind(component, method, value, argument is not null);
        }
    }

    /// <summary>An operation of the components on one node, with its constant argument.</summary>
    /// <param name="call">The setting that names it.</param>
    /// <param name="at">Null when the node is not known; then a number is a number and all else a text.</param>
    public (string Operation, object? Argument) Event(Setting call, MadeNode? at)
    {
        var (_, name, argument) = Parse(call.Value.Trim(), call.Scope, null);
        // With a target given, Find stays on this node and does not go outwards. No signal value
        // is offered, so a call without an argument needs a method without parameters.
        if (at is not null)
            return (name, Find(new Target(at), name, argument, null, call.Scope, at).Value);
        // The first type that can read the argument wins, so the order matters: a number that
        // reads as int is not tried as float, and string comes last.
        foreach (var type in (ReadOnlySpan<Type>)[typeof(int), typeof(float), typeof(bool), typeof(string)])
            if (argument is not null && ValueText.TryRead(type, argument, out var value))
                return (name, value);
        return (name, null);
    }

    /// <summary>Calls are parted by semicolons, those in arguments apart.</summary>
    private static IEnumerable<string> Split(string text)
    {
        // "Show(a;b); Hide" gives "Show(a;b)" and "Hide", as a semicolon counts only outside
        // brackets. The loop runs one step past the text to give out the last call, even with a
        // bracket still open; Parse then refuses it.
        var (start, depth) = (0, 0);
        for (var i = 0; i <= text.Length; i++)
        {
            if (i < text.Length && text[i] is '(') depth++;
            else if (i < text.Length && text[i] is ')') depth--;
            else if ((i == text.Length || (text[i] == ';' && depth <= 0)) && text[start..i].Trim() is var call)
            {
                start = i + 1;
                if (call.Length > 0)
                    yield return call;
            }
        }
    }

    /// <summary>
    /// The target is null when the call names no id, which makes Find search outwards.
    /// </summary>
    private static (Target? Target, string Name, string? Argument) Parse(string call, int scope, MadeNode? at)
    {
        string? argument = null;
        if (call.IndexOf('(') is var open and > 0)
        {
            if (!call.EndsWith(')'))
                throw new TemplateMistake($"\"{call}\" lacks its closing bracket");
            // The argument is cut off before the split at the dot, so "#bar.Set(0.5)" still has
            // two parts. "Show()" counts as having no argument, like "Show".
            argument = call[(open + 1)..^1];
            call = call[..open].TrimEnd();
            argument = argument.Length == 0 ? null : argument;
        }
        if (!call.StartsWith('#'))
            return (null, call, argument);
        return call.Split('.') is [var id, var name]
            ? (TemplateValues.Named(id[1..], scope, at), name, argument)
            : throw new TemplateMistake($"\"{call}\" must be written \"#id.Operation\"");
    }

    private (Component Component, MethodInfo Method, object? Value) Find(
        Target? target, string name, string? argument, Type? given, int scope, MadeNode at)
    {
        // The first refusal is kept while the search goes on, and is thrown only if nothing else
        // takes the argument.
        TemplateMistake? refusal = null;
        // Without a target the nearest node with a fitting operation wins, beginning with the
        // element itself; with one, only its node is searched.
        for (var made = target?.Made ?? at; made is not null; made = target is null ? made.Outer : null)
            foreach (var (component, _) in made.Components)
                if (target?.Component is null || target.Value.Component == component)
                    foreach (var method in Operations(component.GetType(), name, argument is not null, given))
                    {
                        // The method has no parameter or takes the value that the signal sends.
                        if (argument is null)
                            return (component, method, null);
                        try
                        {
                            // For "Set(abc)" with Set(int) and Set(string), reading an int fails
                            // and the next round takes the string.
                            return (component, method, values.Read(method.GetParameters()[0].ParameterType, argument, scope, at));
                        }
                        catch (TemplateMistake mistake)
                        {
                            refusal ??= mistake;
                        }
                    }
        var (place, kind) = (target is null ? "around this element" : "there", argument is null ? "" : " with an argument");
        throw refusal ?? new TemplateMistake($"no component {place} has an operation {name}{kind}");
    }

    /// <summary>Overloads that fit, the choosier ones first: any text would do for a string.</summary>
    private static IEnumerable<MethodInfo> Operations(Type type, string name, bool hasArgument, Type? given)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Each class is asked for its own methods, because reflection does not list the private
        // ones of a base class. Derived classes come first; within a class a single parameter
        // other than string comes before no parameter, and string last.
        for (var declaring = type; declaring is not null && declaring != typeof(Component); declaring = declaring.BaseType)
            foreach (var method in declaring.GetMethods(own)
                .Where(method => method.Name == name && !method.IsGenericMethod && Fits(method.GetParameters()))
                .OrderBy(method => method.GetParameters() is [var only] ? only.ParameterType == typeof(string) ? 2 : 0 : 1))
                yield return method;

        // A method for a base type of the signal's value fits too.
        bool Fits(ParameterInfo[] parameters) =>
            hasArgument ? parameters.Length == 1
            : parameters.Length == 0 || (parameters.Length == 1 && given is not null && parameters[0].ParameterType.IsAssignableFrom(given));
    }
}
