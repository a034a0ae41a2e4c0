/*
 * Shows part of a list as a list of its own by adding an offset to each index. Reading, searching,
 * copying and enumerating go through the indexer, so they reach the underlying list at the moment
 * of the call. Start and length are fixed at construction.
 */
using System.Collections;

namespace Quorvex;

/// <summary>A run of another list's elements, without a copy: later changes there show here.</summary>
public sealed class SlicedList<T>(IList<T> list, int startIndex, int count) : IList<T>
{
    private readonly IList<T> list = list;
    private readonly int offset = startIndex;
    /// <summary>
    /// Cuts the length to what the list holds: 10 elements, start 8 and count 5 leave 2, and start
    /// 12 leaves 0. The members read this field, not the constructor's parameter of the same name.
    /// </summary>
    private readonly int count = Math.Max(0, Math.Min(list.Count - startIndex, count));

    public int Count => count;

    /// <summary>The run cannot grow or shrink; its elements can be replaced.</summary>
    public bool IsReadOnly => true;

    public T this[int index]
    {
        get => list[index + offset];
        set => list[index + offset] = value;
    }

    public int IndexOf(T item)
    {
        for (var i = 0; i < count; i++)
            if (EqualityComparer<T>.Default.Equals(this[i], item))
                return i;
        return -1;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void CopyTo(T[] array, int arrayIndex)
    {
        for (var i = 0; i < count; i++)
            array[arrayIndex + i] = this[i];
    }

    public IEnumerator<T> GetEnumerator()
    {
        // Runs lazily, so elements replaced during the enumeration show up in it.
        for (var i = 0; i < count; i++)
            yield return this[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void ICollection<T>.Add(T item) => throw new NotSupportedException();
    void ICollection<T>.Clear() => throw new NotSupportedException();
    void IList<T>.Insert(int index, T item) => throw new NotSupportedException();
    bool ICollection<T>.Remove(T item) => throw new NotSupportedException();
    void IList<T>.RemoveAt(int index) => throw new NotSupportedException();
}

public static class SlicedListExtensions
{
    /// <summary>
    /// Runs to the end the list has now; elements added later stay outside.
    /// </summary>
    public static SlicedList<T> Sliced<T>(this IList<T> list, int listIndex) => new(list, listIndex, list.Count - listIndex);
    public static SlicedList<T> Sliced<T>(this IList<T> list, int listIndex, int count) => new(list, listIndex, count);
}
