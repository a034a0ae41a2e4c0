using System.Buffers.Binary;
using System.Reflection;

namespace Quorvex;

/// <summary>Takes a finished frame; false when it could not be sent. The bytes are only there during the call.</summary>
public delegate bool PackAction(ReadOnlySpan<byte> frame);

/// <summary>One end of one connection: packs what it sends, and knows the method for everything it receives.</summary>
public sealed class NetworkDefinition(PackAction send)
{
    /// <summary>The operation's number and its fields.</summary>
    public const int MaxBody = 65534;

    private const BindingFlags Anything =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly Dictionary<short, (Operation Operation, Delegate? Handler)> rows = [];
    private readonly ByteWriter frame = new(1024);

    /// <summary>Told the number and the length of every body that passes, never its fields: some are secret.</summary>
    public Action<short, int>? Trace { get; set; }

    /// <summary>The rows that need no method: they are read, and running them does nothing.</summary>
    public Func<Operation, bool> NeedsNoMethod { get; init; } = static _ => false;

    /// <summary>
    /// Binds all rows of the tables to the methods that have their names, in one of the owner classes.
    /// </summary>
    /// <exception cref="InvalidOperationException">Rows have no method, or one that takes other fields.</exception>
    public void Receive(Type[] tables, object? self, params Type[] owners)
    {
        var faults = new List<string>();
        foreach (var (name, operation) in tables.SelectMany(Rows))
        {
            var methods = owners.Select(owner => owner.GetMethod(name, Anything)).OfType<MethodInfo>().ToArray();
            var handler = methods.Length != 1 ? null
                : Delegate.CreateDelegate(operation.Handler, methods[0].IsStatic ? null : self, methods[0], throwOnBindFailure: false);
            if (handler is null && (methods.Length > 0 || !NeedsNoMethod(operation)))
                faults.Add($"{operation.Number} needs one method {name}: {operation.Handler}");
            else if (handler is not null && NeedsNoMethod(operation))
                faults.Add($"{operation.Number} has a method {name} and still stands among those that need none");
            rows.Add(operation.Number, (operation, handler));
        }
        if (faults.Count > 0) throw new InvalidOperationException(string.Join('\n', faults));
    }

    /// <summary>Takes one row with a delegate of its <see cref="Operation.Handler"/> type, for ends that know only a few.</summary>
    public void Receive(Operation operation, Delegate handler)
    {
        if (!operation.Handler.IsInstanceOfType(handler))
            throw new InvalidOperationException($"{operation} needs a {operation.Handler}");
        rows.Add(operation.Number, (operation, handler));
    }

    /// <summary>The rows of a table with their names.</summary>
    public static IEnumerable<(string Name, Operation Operation)> Rows(Type table) =>
        table.GetFields().Select(field => (field.Name, (Operation)field.GetValue(null)!));

    /// <summary>Decodes a body, on any thread; none when nobody here receives its operation.</summary>
    /// <exception cref="InvalidDataException">The body is broken.</exception>
    public Message? Unpack(ReadOnlySpan<byte> body)
    {
        var reader = new ByteReader(body);
        var number = reader.Int16();
        Trace?.Invoke(number, body.Length);
        return rows.TryGetValue(number, out var row) ? row.Operation.Read(ref reader, row.Handler) : null;
    }

    internal ByteWriter Begin(Operation operation)
    {
        frame.Truncate(0);
        frame.UInt16(0);
        frame.Int16(operation.Number);
        return frame;
    }

    internal bool Send(Operation operation)
    {
        var body = frame.Length - 2;
        if (body > MaxBody) throw new InvalidOperationException($"{operation} has {body} bytes; the limit is {MaxBody}");
        BinaryPrimitives.WriteUInt16LittleEndian(frame.Written, (ushort)body);
        Trace?.Invoke(operation.Number, body);
        return send(frame.Written);
    }
}
