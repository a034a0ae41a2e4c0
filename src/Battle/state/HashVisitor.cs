using System.Numerics;

namespace Quorvex.Battle;

/// <summary>Mixes the state into one number. Four lanes take the values in turn, so that no step waits for the last.</summary>
internal struct HashVisitor() : IStateVisitor
{
    private const ulong Prime = 0x9E3779B185EBCA87;

    private ulong _next = 1, _second = 2, _third = 3, _last = 4;

    public readonly ulong Value => Mix(Mix(Mix(Mix(0, _next), _second), _third), _last);

    void IStateVisitor.Value(string name, int value) => Add((uint)value);

    void IStateVisitor.Value(string name, string? value)
    {
        Add((uint)(value?.Length ?? -1));
        foreach (var letter in value ?? "")
            Add(letter);
    }

    void IStateVisitor.Begin(string name, int index) { }
    void IStateVisitor.End() { }

    private void Add(uint value) => (_next, _second, _third, _last) = (_second, _third, _last, Mix(_next, value));

    private static ulong Mix(ulong lane, ulong value) => BitOperations.RotateLeft((lane ^ value) * Prime, 31);
}
