namespace Quorvex;

/// <summary>Hands values to its listeners and keeps the last one for those who come later.</summary>
public sealed class KSSubjectBehaviour<T>
{
    private Action<T>? actions;
    private bool hasValue;
    private T? value;

    /// <summary>A new listener is told the held value at once.</summary>
    public event Action<T> onNext
    {
        add
        {
            actions += value;
            if (hasValue) value(this.value!);
        }
        remove => actions -= value;
    }

    public bool HasValue => hasValue;
    public T? Value => value;

    public void Next(T value)
    {
        this.value = value;
        hasValue = true;
        actions?.Invoke(value);
    }

    /// <summary>Forgets the value and keeps the listeners.</summary>
    public void Reset()
    {
        value = default;
        hasValue = false;
    }
}
