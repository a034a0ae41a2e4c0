using System.Collections;
using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>
/// The field values of one record: in slots those that its class knows, in a side table the others. A field can be
/// missing; a value <see cref="CoreValue.Null"/> is not.
/// </summary>
public sealed class FieldTable(FieldNames names) : IEnumerable<KeyValuePair<string, CoreValue>>
{
    private readonly CoreValue[] slots = new CoreValue[names.Count];
    private Dictionary<string, CoreValue>? others;

    internal FieldNames Names => names;

    public bool TryGetValue(string name, out CoreValue value)
    {
        var slot = names.SlotOf(name);
        if (slot >= 0) value = slots[slot];
        else if (others is null || !others.TryGetValue(name, out value)) value = default;
        return value.IsPresent;
    }

    public void Set(string name, CoreValue value) => Place(names.SlotOf(name), name) = Present(value);

    public FieldTable Copy()
    {
        var copy = new FieldTable(names);
        slots.CopyTo(copy.slots, 0);
        if (others is not null) copy.others = new(others);
        return copy;
    }

    public IEnumerator<KeyValuePair<string, CoreValue>> GetEnumerator()
    {
        for (var slot = 0; slot < slots.Length; slot++)
            if (slots[slot].IsPresent)
                yield return new(names[slot], slots[slot]);
        foreach (var other in others ?? [])
            yield return other;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>The value in a slot; not present when the field is missing.</summary>
    internal ref readonly CoreValue At(int slot) => ref slots[slot];

    internal void Set(int slot, CoreValue value) => slots[slot] = Present(value);

    /// <summary>False when the table has the field already.</summary>
    internal bool TryAdd(CoreSchemaElement element, CoreValue value)
    {
        ref var place = ref Place(element.Slot, element.Name);
        if (place.IsPresent) return false;
        place = Present(value);
        return true;
    }

    private static CoreValue Present(CoreValue value) => value.IsPresent ? value : CoreValue.Null;

    private ref CoreValue Place(int slot, string name)
    {
        if (slot >= 0) return ref slots[slot];
        return ref CollectionsMarshal.GetValueRefOrAddDefault(others ??= [], name, out _)!;
    }
}
