namespace Quorvex;

/// <summary>The fields that a record class knows, numbered: its records keep their values in these slots.</summary>
public sealed class FieldNames
{
    public static readonly FieldNames None = new("");

    private readonly string[] names;
    private readonly Dictionary<string, int> slots;

    /// <param name="names">Separated by blanks: one constant loads faster than hundreds.</param>
    public FieldNames(string names)
    {
        this.names = names.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        slots = new(this.names.Length);
        foreach (var name in this.names)
            slots.Add(name, slots.Count);
    }

    public int Count => names.Length;
    public string this[int slot] => names[slot];

    /// <summary>The slot of a field, or -1.</summary>
    public int SlotOf(string name) => slots.TryGetValue(name, out var slot) ? slot : -1;
}
