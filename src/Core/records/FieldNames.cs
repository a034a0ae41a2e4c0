namespace Quorvex;

/// <summary>The fields that a record class knows, numbered: its records keep their values in these slots.</summary>
public sealed class FieldNames
{
    public static readonly FieldNames None = new("");

    private readonly string[] _names;
    private readonly Dictionary<string, int> _slots;

    /// <param name="names">Separated by blanks: one constant loads faster than hundreds.</param>
    public FieldNames(string names)
    {
        _names = names.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        _slots = new(_names.Length);
        foreach (var name in _names)
            _slots.Add(name, _slots.Count);
    }

    public int Count => _names.Length;
    public string this[int slot] => _names[slot];

    /// <summary>The slot of a field, or -1.</summary>
    public int SlotOf(string name) => _slots.TryGetValue(name, out var slot) ? slot : -1;
}
