using System.Reflection;

namespace Quorvex;

/// <summary>An event of a control or component. Listeners that a template binds run first and survive <see cref="Clear"/>.</summary>
public abstract class SignalBase
{
    private Delegate[] listeners = [];
    private Binding[] bound = [];

    /// <summary>Somebody listens.</summary>
    internal bool IsHeard => listeners.Length > 0 || bound.Length > 0;

    /// <summary>Takes away the listeners that code has added.</summary>
    public void Clear() => listeners = [];

    /// <summary>Binds an operation of a component, as templates do.</summary>
    internal void Bind(Component target, MethodInfo method, object? argument, bool hasArgument) =>
        bound = [.. bound, new(target, method, argument, hasArgument)];

    /// <summary>Takes over the bindings of a signal in a copied tree.</summary>
    internal void TakeBound(SignalBase source, Dictionary<object, object> copies)
    {
        bound = [.. source.bound];
        for (var i = 0; i < bound.Length; i++)
            bound[i] = bound[i] with
            {
                Target = copies.TryGetValue(bound[i].Target, out var copy) ? (Component)copy : bound[i].Target,
                Argument = Copying.Translate(bound[i].Argument, copies),
            };
    }

    /// <summary>Lists are replaced and never changed, so a running walk keeps its own.</summary>
    protected void AddListener(Delegate listener) => listeners = [.. listeners, listener];

    protected void RemoveListener(Delegate listener)
    {
        var place = Array.FindLastIndex(listeners, listener.Equals);
        if (place >= 0)
            listeners = [.. listeners[..place], .. listeners[(place + 1)..]];
    }

    protected void Call<TListener, TValue>(TValue value, Action<TListener, TValue> call) where TListener : Delegate
    {
        foreach (var binding in bound)
            if (!binding.Target.IsDestroyed)
                Guard(binding, value, static (binding, value) => binding.Call(value));
        foreach (var listener in listeners)
            Guard((TListener)listener, value, call);
    }

    private static void Guard<TListener, TValue>(TListener listener, TValue value, Action<TListener, TValue> call)
    {
        try
        {
            call(listener, value);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    private readonly record struct Binding(Component Target, MethodInfo Method, object? Argument, bool HasArgument)
    {
        private readonly MethodInvoker invoker = MethodInvoker.Create(Method);
        private readonly bool takesValue = !HasArgument && Method.GetParameters().Length == 1;

        public void Call<T>(T value)
        {
            if (HasArgument) invoker.Invoke(Target, Argument);
            else if (takesValue) invoker.Invoke(Target, value);
            else invoker.Invoke(Target);
        }
    }
}

public sealed class Signal : SignalBase
{
    public void Add(Action listener) => AddListener(listener);

    /// <summary>Removes the last equal listener.</summary>
    public void Remove(Action listener) => RemoveListener(listener);

    public void Raise() => Call<Action, bool>(true, static (listener, _) => listener());
}

public sealed class Signal<T> : SignalBase
{
    public void Add(Action<T> listener) => AddListener(listener);

    /// <summary>Removes the last equal listener.</summary>
    public void Remove(Action<T> listener) => RemoveListener(listener);

    public void Raise(T value) => Call<Action<T>, T>(value, static (listener, value) => listener(value));
}
