namespace Quorvex.Battle;

/// <summary>Writes the state as text, each value on a line with its whole path.</summary>
internal readonly struct DumpVisitor(TextWriter to) : IStateVisitor
{
    private readonly List<string> _path = [];

    public void Value(string name, int value) => Write(name, value.ToString());
    public void Value(string name, string? value) => Write(name, value ?? "-");
    public void Begin(string name, int index) => _path.Add($"{name}[{index}].");
    public void End() => _path.RemoveAt(_path.Count - 1);

    private void Write(string name, string value)
    {
        foreach (var part in _path)
            to.Write(part);
        to.Write(name);
        to.Write(" = ");
        to.WriteLine(value);
    }
}
