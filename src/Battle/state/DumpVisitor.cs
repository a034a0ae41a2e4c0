namespace Quorvex.Battle;

/// <summary>Writes the state as text, each value on a line with its whole path.</summary>
internal readonly struct DumpVisitor(TextWriter to) : IStateVisitor
{
    private readonly List<string> path = [];

    public void Value(string name, int value) => Write(name, value.ToString());
    public void Value(string name, string? value) => Write(name, value ?? "-");
    public void Begin(string name, int index) => path.Add($"{name}[{index}].");
    public void End() => path.RemoveAt(path.Count - 1);

    private void Write(string name, string value)
    {
        foreach (var part in path)
            to.Write(part);
        to.Write(name);
        to.Write(" = ");
        to.WriteLine(value);
    }
}
