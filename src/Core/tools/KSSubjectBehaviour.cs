namespace Quorvex;

/// <summary>Hands values to its listeners and keeps the last one for those who come later.</summary>
public sealed class KSSubjectBehaviour<T>
{
    private Action<T>? _actions;
    private bool _hasValue;
    private T? _value;

    /// <summary>A new listener is told the held value at once.</summary>
    public event Action<T> onNext
    {
        add
        {
            _actions += value;
            if (_hasValue) value(_value!);
        }
        remove => _actions -= value;
    }

    public bool HasValue => _hasValue;
    public T? Value => _value;

    public void Next(T value)
    {
        _value = value;
        _hasValue = true;
        _actions?.Invoke(value);
    }

    /// <summary>Forgets the value and keeps the listeners.</summary>
    public void Reset()
    {
        _value = default;
        _hasValue = false;
    }
}
