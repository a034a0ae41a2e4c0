using System.Numerics;

namespace Quorvex.Battle;

/// <summary>Mixes the state into one number. Four lanes take the values in turn, so that no step waits for the last.</summary>
internal struct HashVisitor() : IStateVisitor
{
    private const ulong Prime = 0x9E3779B185EBCA87;

    private ulong next = 1, second = 2, third = 3, last = 4;

    public readonly ulong Value => Mix(Mix(Mix(Mix(0, next), second), third), last);

    void IStateVisitor.Value(string name, int value) => Add((uint)value);

    void IStateVisitor.Value(string name, string? value)
    {
        Add((uint)(value?.Length ?? -1));
        foreach (var letter in value ?? "")
            Add(letter);
    }

    void IStateVisitor.Begin(string name, int index) { }
    void IStateVisitor.End() { }

    private void Add(uint value) => (next, second, third, last) = (second, third, last, Mix(next, value));

    private static ulong Mix(ulong lane, ulong value) => BitOperations.RotateLeft((lane ^ value) * Prime, 31);
}
