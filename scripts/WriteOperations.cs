// Writes src/Core/protocol/wire/Op.cs: dotnet run scripts/WriteOperations.cs
#:property RestorePackagesWithLockFile=false
using System.Text;

var text = new StringBuilder("""
// Written by scripts/WriteOperations.cs.
namespace Quorvex;


""");
for (var count = 0; count <= 11; count++)
{
    string Each(Func<int, string> part, string between = ", ") => string.Join(between, Enumerable.Range(1, count).Select(part));
    var types = count == 0 ? "" : $"<{Each(i => $"T{i}")}>";
    text.Append($$"""
public sealed class Op{{types}}(short number) : Operation(number{{Each(i => $", Codec<T{i}>.Wire", "")}})
{
    private Call? spare;

    public override Type Handler => typeof(Action{{types}});

    public bool Send(NetworkDefinition net{{Each(i => $", T{i} v{i}", "")}})
    {
        {{(count == 0 ? "" : "var frame = ")}}net.Begin(this);
{{Each(i => $"        Codec<T{i}>.Wire.Write(frame, v{i});\n", "")}}        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
{{Each(i => $"        call.V{i} = Codec<T{i}>.Wire.Read(ref body);\n", "")}}        call.Handler = (Action{{types}}?)handler;
        return call;
    }

    private sealed class Call(Op{{types}} op) : Message(op)
    {
        public Action{{types}}? Handler;
{{Each(i => $"        public T{i} V{i} = default!;\n", "")}}
        public override void Run()
        {
            var handler = Handler;

""");
    if (count > 0)
        text.Append($$"""
            var ({{Each(i => $"v{i}")}}) = ({{Each(i => $"V{i}")}});
            ({{Each(i => $"V{i}")}}) = ({{Each(_ => "default!")}});

""".Replace("var (v1) = (V1);", "var v1 = V1;").Replace("(V1) = (default!);", "V1 = default!;"));
    text.Append($$"""
            Handler = null;
            op.spare = this;
            handler?.Invoke({{Each(i => $"v{i}")}});
        }
    }
}

""");
    if (count < 11) text.Append('\n');
}
File.WriteAllText(Path.Combine("src", "Core", "protocol", "wire", "Op.cs"), text.ToString());
