namespace Quorvex;

/// <summary>One row of the protocol: a number and the types of its fields. <see cref="Op"/> and its generic forms are the rows.</summary>
public abstract class Operation(short number, params Codec[] fields)
{
    public short Number => number;
    public IReadOnlyList<Codec> Fields => fields;

    /// <summary>The delegate type of the method that receives the operation.</summary>
    public abstract Type Handler { get; }

    internal abstract Message Read(ref ByteReader body, Delegate? handler);

    /// <summary>Sends the operation with the known values in the fields of their types and nothing in the others.</summary>
    public bool SendBlank(NetworkDefinition net, params ReadOnlySpan<object> known)
    {
        var frame = net.Begin(this);
        foreach (var field in fields)
            field.WriteBlank(frame, known);
        return net.Send(this);
    }

    public override string ToString() => $"operation {number}";
}

/// <summary>A received operation that waits to be run, once, on the thread that owns the game's state.</summary>
public abstract class Message(Operation operation)
{
    public Operation Operation => operation;

    /// <summary>Calls the receiving method. The message is used again afterwards: nobody may keep it.</summary>
    public abstract void Run();
}
